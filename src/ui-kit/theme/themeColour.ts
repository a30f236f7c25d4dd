/**
 * Returns a colour of the current theme as "#RRGGBB", for canvases and native windows:
 * `themeColour('--color-rise')`. Call it again when the theme changes.
 */
export function themeColour(variable: `--${string}`): string {
  return getComputedStyle(document.documentElement).getPropertyValue(variable).toUpperCase();
}
