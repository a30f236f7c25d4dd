export { priceChangeColour } from './priceColours';
export {
  initTheme,
  type PriceStyle,
  setTheme,
  type ThemeMode,
  type ThemeStyle,
  theme,
} from './theme';
export { themeColour } from './themeColour';
export { useTheme } from './useTheme';
