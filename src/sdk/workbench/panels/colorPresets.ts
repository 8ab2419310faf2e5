const colors = ['#191D26', '#FFFFFF', '#CB2A2A', '#FF7D00', '#FFB65D', '#00C881', '#1764E0', '#8A5CF5']

/** What every colour picker of the editor offers at once. */
export const colorPresets = [{ label: '常用颜色', colors }]
