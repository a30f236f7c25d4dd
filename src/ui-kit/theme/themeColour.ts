/**
 * A colour of the theme in force as "#RRGGBB", for canvases and native windows:
 * `themeColour('--color-rise')`. Ask again when the theme changes.
 */
export function themeColour(variable: `--${string}`): string {
  return getComputedStyle(document.documentElement).getPropertyValue(variable).toUpperCase();
}
