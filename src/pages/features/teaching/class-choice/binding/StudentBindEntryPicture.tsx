/** A student's screen: the icon in its lower right corner opens the code to scan. */
export const StudentBindEntryPicture = ({ width = 240 }: { width?: number }) => (
  <svg width={width} viewBox="0 0 240 150" fill="none" role="img" aria-label="学生设备绑定入口">
    <rect x="1" y="1" width="238" height="148" rx="8" fill="#E8F1FF" stroke="#B0CEFF" strokeWidth="2" />
    <path d="M1 131h238v10a8 8 0 0 1-8 8H9a8 8 0 0 1-8-8z" fill="#B0CEFF" />
    <rect x="132" y="24" width="92" height="98" rx="6" fill="#fff" stroke="#8FB8FA" strokeWidth="2" />
    <path d="M148 36h60" stroke="#B0CEFF" strokeWidth="4" strokeLinecap="round" />
    <g fill="#4E5969">
      <path d="M152 48h18v18h-18zM186 48h18v18h-18zM152 82h18v18h-18z" />
      <path d="M176 50h5v8h-5zM174 70h8v6h-8zM186 72h6v8h-6zM198 74h6v6h-6zM176 84h6v14h-6zM188 88h8v6h-8zM198 94h6v6h-6z" />
    </g>
    <path d="M157 53h8v8h-8zM191 53h8v8h-8zM157 87h8v8h-8z" fill="#fff" />
    <path d="M148 111h60" stroke="#B0CEFF" strokeWidth="4" strokeLinecap="round" />
    <rect x="206" y="133" width="14" height="14" rx="4" fill="#1764E0" />
    <rect x="209" y="136" width="8" height="5" rx="1" fill="#fff" />
    <circle cx="213" cy="140" r="13" stroke="#FFB65D" strokeWidth="3" />
  </svg>
)
