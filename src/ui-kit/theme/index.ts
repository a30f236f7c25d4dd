export { priceChangeColour } from './priceColours';
export {
  chooseTheme,
  initTheme,
  type PriceStyle,
  type ThemeMode,
  type ThemeStyle,
  theme,
} from './theme';
export { themeColour } from './themeColour';
export { useTheme } from './useTheme';
