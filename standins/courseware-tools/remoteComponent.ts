/** What a bundler makes of an element type with one part of its own, before and after shortening. */
const container = (loader: string) => `var demo;
(() => { var inProgress = {}, loaders = {}, parts = {};
  window.partOf = (make) => { parts.card = make }
  loaders.${loader};loaders.r=e=>{"undefined" != typeof Symbol && e};
  demo = { init(scope) { demo.React = scope.react['17.0.2'].get()() },
    get: () => new Promise((resolve, reject) => loaders.l(orvu_remote_cmp_path + 'card.js', (event) =>
      event.type === 'load' ? resolve(() => ({ default: parts.card(demo.React) })) : reject(new Error('no part')))) };
})();`

/** Gives out the element type "Demo" under the name "demo". */
export const remoteEntries = {
  readable: container(`l = (url, done, key, chunkId) => {
    var script = document.createElement('script'); script.src = url; script.onload = done;
    document.head.appendChild(script);
  }`),
  compact: container('l=(t,n,o,a)=>{var s=document.createElement("script");s.src=t,document.head.appendChild(s)}')
    .replaceAll('loaders', 'i')
    .replace('};i.r=', '},i.r='),
}

/** Lies beside the entry as "card.js". It sets a global, which must stay inside its sandbox. */
export const remotePart = `window.leaked = 1; partOf((React) => ({ type: 'Demo', renderer: () => React.createElement('b') }));`
