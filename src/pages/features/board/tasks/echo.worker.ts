addEventListener('message', ({ data }) => postMessage(data))

export {}
