/** The id of a node's text editor. The nodes of a copied map keep their ids, so those alone don't tell whose it is. */
export function nodeEditorId(elementId: string, nodeId: string): string {
  return `${elementId}/${nodeId}`
}
