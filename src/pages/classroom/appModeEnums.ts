/** Whether this computer belongs to a school. */
export enum DeviceBindState {
  unbind = 0,
  bind = 1,
}

/** A local room is a list of devices found on this computer's network and kept on this computer. */
export enum GroupOrigin {
  local = '1',
  cloud = '2',
}

export enum AppUserMode {
  login = 'login',
  noLogin = 'noLogin',
}
