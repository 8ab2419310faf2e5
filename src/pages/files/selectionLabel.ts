/** The head of a name column: what of the rows is selected, else its title. */
export function selectionLabel(selected: number, total: number, title: string): string {
  if (selected === 0) return title
  return selected === total ? '全选' : `已选择（${selected}/${total}）`
}
