const allowed = /^[A-Za-z0-9.@_-]+$/
const isId = (id: unknown, longest: number) => allowed.test(String(id)) && String(id).length <= longest

export const isUserId = (id: unknown) => isId(id, 64)
export const isClientId = (id: unknown) => isId(id, 32)
