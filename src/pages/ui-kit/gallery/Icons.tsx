import type { ReactNode } from 'react'
import * as kitIcons from '../icons/kitIcons'
import { phosphorPaths } from '../icons/phosphorPaths'
import { ToolIcon, type ToolIconName } from '../icons/ToolIcon'
import styles from './Gallery.module.css'
import { Section } from './Section'

const toolIcons = Object.keys(phosphorPaths) as ToolIconName[]

function Entry({ name, children }: { name: string; children: ReactNode }) {
  return (
    <div className={styles.icon}>
      <span>{children}</span>
      {name}
    </div>
  )
}

export function Icons() {
  return (
    <>
      <Section title="图标">
        <div className={styles.icons}>
          {Object.entries(kitIcons).map(([name, Icon]) => (
            <Entry key={name} name={name.replace(/Icon$/, '')}>
              <Icon />
            </Entry>
          ))}
        </div>
      </Section>
      <Section title="工具图标">
        <div className={styles.icons}>
          {toolIcons.map((name) => (
            <Entry key={name} name={name}>
              <ToolIcon name={name} /> {'fill' in phosphorPaths[name] && <ToolIcon name={name} active />}
            </Entry>
          ))}
        </div>
      </Section>
    </>
  )
}
