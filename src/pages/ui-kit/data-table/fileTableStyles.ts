import styles from './fileTableStyles.module.css'

/** `fileTable` goes around the table of a file or device list, `fileTab` on the tab bar of files. */
export const fileTableStyles = { fileTable: styles.fileTable, fileTab: styles.fileTab }
