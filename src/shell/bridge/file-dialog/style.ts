export const style = `
  * { box-sizing: border-box }
  body { margin: 0; height: 100vh; display: grid; background: #fff; color: #191D26; user-select: none;
    font: 14px/22px CCtype, 'Noto Sans SC', 'Noto Sans CJK SC', sans-serif;
    grid: "path path" auto "places list" 1fr "choice choice" auto / 152px 1fr }
  svg { width: 18px; height: 18px; flex: none; color: #4E5969 }
  button { height: 32px; padding: 0 16px; border: 0; border-radius: 6px; background: #F2F3F5; color: inherit;
    font: inherit; transition: background 120ms }
  button:hover { background: #E5E6EB }
  button:active { background: #D8DBE1 }
  button.main { background: #1764E0; color: #fff; font-weight: 500 }
  button.main:hover { background: #1256C6 }
  button.main:active { background: #0E47A6 }
  button.icon { width: 32px; padding: 7px; background: none }
  button.icon:hover { background: #F2F3F5 }
  :focus-visible { outline: 2px solid #1764E0; outline-offset: 2px }
  input, select { height: 32px; min-width: 0; padding: 0 12px; border: 1px solid #C9CDD4; border-radius: 6px;
    background: #fff; color: inherit; font: inherit }
  input:focus { outline: 3px solid #E8F1FF; outline-offset: 0; border-color: #1764E0 }

  .path { grid-area: path; display: flex; gap: 8px; padding: 12px 16px; background: #F4F6F9 }
  .path input { flex: 1 }
  .places { grid-area: places; padding: 8px; background: #F4F6F9 }
  .places button { display: block; width: 100%; padding: 0 12px; background: none; text-align: left }
  .places button:hover { background: #E5E6EB }
  .places button[aria-current=true] { background: #E8F1FF; color: #1764E0; font-weight: 500 }

  .list { grid-area: list; overflow: auto; padding: 0 8px; outline: 0; border-radius: 12px 0 0 0; background: #fff }
  .list::-webkit-scrollbar { width: 8px }
  .list::-webkit-scrollbar-thumb { border: 1px solid #fff; border-radius: 4px; background: #C9CDD4 }
  .list > div { position: relative; margin: 8px 0 }
  .row { position: absolute; left: 0; right: 0; height: 32px; display: flex; align-items: center; gap: 8px;
    padding: 0 8px; border-radius: 6px }
  .row span { overflow: hidden; white-space: nowrap; text-overflow: ellipsis }
  .row:hover { background: #F2F3F5 }
  .row[aria-selected=true] { background: #E8F1FF }

  .choice { grid-area: choice; display: flex; flex-wrap: wrap; align-items: center; gap: 8px; padding: 12px 16px;
    border-top: 1px solid #E5E6EB }
  .choice input { flex: 1 }
  .choice input + .notice { order: -1; flex: 0 0 100% }
  .choice input + .notice:empty { display: none }
  .notice { flex: 1; overflow: hidden; color: #626773; text-overflow: ellipsis; white-space: nowrap }
  dialog { padding: 24px; border: 0; border-radius: 12px; box-shadow: 0 12px 40px rgba(25,29,38,.2) }
  dialog::backdrop { background: rgba(25,29,38,.4) }
  dialog form { display: flex; align-items: center; gap: 8px }
  .notice.error { color: #CB2A2A }
`
