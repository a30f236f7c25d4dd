export { priceChangeColour, signedValueColour } from './priceColours';
export {
  chooseTheme,
  initTheme,
  type Look,
  type PriceStyle,
  type ThemeMode,
  type ThemeStyle,
  theme,
} from './theme';
export { themeColour } from './themeColour';
export { useTheme } from './useTheme';
