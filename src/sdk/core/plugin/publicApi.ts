/** The play runtime, which knows the whole SDK, says here how its API for outside code is made. */
export const publicApi = {
  create(): object {
    throw new Error('The public API is there only after the play runtime has started.')
  },
}
