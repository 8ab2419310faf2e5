/** A record as the courseware file holds it. Its other fields depend on `_type`. */
export type SaveRecord = { _type?: string; id?: string; [field: string]: any }
