export enum ShareScope {
  me = '0',
  class = '1',
  student = '2',
}

export interface ShareScopeOption {
  title: string
  type: ShareScope
  desc: string
}

/** Whom a teacher can share files with. */
export const shareScopeOptions: ShareScopeOption[] = [
  { title: '仅自己', type: ShareScope.me, desc: '' },
  { title: '指定班级', type: ShareScope.class, desc: '' },
]
