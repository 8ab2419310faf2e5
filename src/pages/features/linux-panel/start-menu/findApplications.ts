/*
 * Sorts the installed applications and finds those that match a search, leaving the given array as
 * it was.
 */
import type { InstalledApplication } from '@shared/channels/linuxPanel'

/**
 * Falls back to the name when there is no pinyin; Bianjiqi gives b.
 */
const firstLetter = ({ pinyin, name }: InstalledApplication) => (pinyin || name).charAt(0).toLowerCase()

export function sortApplications(applications: InstalledApplication[]): InstalledApplication[] {
  return applications.toSorted((one, other) => firstLetter(one).localeCompare(firstLetter(other)))
}

/** Finds names by their characters, their pinyin or its first letters. */
export function findApplications(applications: InstalledApplication[], searchText: string): InstalledApplication[] {
  // Both sides are lowercased, so wx finds WX.
  const wanted = searchText.toLowerCase()
  return applications.filter(({ pinyin, name, firstLetters }) =>
    [pinyin, name, firstLetters].some((text) => text?.toLowerCase().includes(wanted)),
  )
}
