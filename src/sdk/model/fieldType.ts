import 'reflect-metadata'

export enum EFieldType {
  /** Written to the courseware file. */
  saveInfo = 'saveInfo',
  /** Kept in memory only. */
  session = 'session',
  /** Its value maps names in memory to names in the file. */
  alias = 'alias',
}

/** Static properties are the fields of one half of a store, their values the defaults. */
export type FieldDeclaration = Record<string, unknown>

const metadataKey = 'fieldType'

/**
 * Says how a declared field is stored. Compiled classes don't have the statics that were declared without a value,
 * so the decorator creates them; that puts the fields with a default first, also in the saved record.
 */
export function fieldType(type: EFieldType) {
  return (declaration: object, key: string) => {
    if (!Object.hasOwn(declaration, key)) (declaration as FieldDeclaration)[key] = undefined
    Reflect.defineMetadata(metadataKey, { type, key }, declaration, key)
  }
}

export function fieldTypeOf(declaration: object, key: string): EFieldType | undefined {
  return Reflect.getOwnMetadata(metadataKey, declaration, key)?.type
}

/** Default that every new store gets a copy of its own of, typed as what the factory makes. */
export function freshDefault<T>(make: () => T): T {
  return make as unknown as T
}

export const editablePropertyMarker = { __property: '' }
