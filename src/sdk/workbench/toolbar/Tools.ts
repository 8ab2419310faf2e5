/** What a menu offers, by name. A record of its own opens beside its entry. */
export interface Tools {
  [name: string]: (() => void) | Tools
}
