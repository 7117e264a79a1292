// The chart library can't read the theme's variables by itself.
const style = () => getComputedStyle(document.body)

export const themeColor = (name: string) => style().getPropertyValue(`--${name}`)

/** The theme's by their names, as "blue"; any other colour stands as it is. */
export const chartColor = (color: string) => themeColor(`chart-${color}`) || color

export const chartText = (fontSize: number) => ({
  color: style().color,
  fontFamily: style().fontFamily,
  fontSize,
})
