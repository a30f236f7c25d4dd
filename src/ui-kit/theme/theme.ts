import { createStore } from 'zustand/vanilla';
import { readStored, writeStored } from '@/platform/storage';
import { setSystemBarTheme } from '@/platform/systemBars';

export type ThemeMode = 'system' | 'light' | 'dark';
type ColourScheme = 'light' | 'dark';
/** `cvd` is the palette for users with a colour vision deficiency. */
export type ThemeStyle = 'normal' | 'cvd';
export type PriceStyle = 'greenUp' | 'redUp';

export interface ThemeChoice {
  mode: ThemeMode;
  style: ThemeStyle;
  priceStyle: PriceStyle;
}

export interface Theme extends ThemeChoice {
  /** Whether the page is light or dark. In `system` mode, the device decides. */
  colourScheme: ColourScheme;
}

const KEYS = {
  mode: 'KP_UI_ThemeMode',
  style: 'KP_UI_KpThemeStyle',
  priceStyle: 'KP_UI_KpThemePriceStyle',
} as const;

/** The theme in use. Style sheets update automatically; canvases have to subscribe. */
export const theme = createStore<Theme>(() => ({
  mode: 'dark',
  colourScheme: 'dark',
  style: 'normal',
  priceStyle: 'greenUp',
}));

const lightModeQuery = () => matchMedia('(prefers-color-scheme: light)');

/** Called once at start-up, before the first screen is rendered. */
export function initTheme() {
  const mode = readStored(KEYS.mode);
  applyTheme({
    mode: mode === 'system' || mode === 'light' ? mode : 'dark',
    style: readStored(KEYS.style) === 'cvd' ? 'cvd' : 'normal',
    priceStyle: readStored(KEYS.priceStyle) === 'redUp' ? 'redUp' : 'greenUp',
  });
  lightModeQuery().addEventListener('change', () => applyTheme(theme.getState()));
}

/** Changes the theme immediately and stores the choice: `setTheme({ mode: 'light' })`. */
export function setTheme(choice: Partial<ThemeChoice>) {
  for (const name of ['mode', 'style', 'priceStyle'] as const) {
    if (choice[name]) writeStored(KEYS[name], choice[name]);
  }
  applyTheme({ ...theme.getState(), ...choice });
}

function applyTheme({ mode, style, priceStyle }: ThemeChoice) {
  const colourScheme = mode === 'system' ? (lightModeQuery().matches ? 'light' : 'dark') : mode;
  const page = document.documentElement;
  page.dataset.colourScheme = colourScheme;
  page.dataset.vision = style;
  page.dataset.priceStyle = priceStyle;
  theme.setState({ mode, colourScheme, style, priceStyle });
  colourBrowserBar();
  void setSystemBarTheme(colourScheme);
}

function colourBrowserBar() {
  const colour = getComputedStyle(document.documentElement).getPropertyValue(
    '--background-color-page',
  );
  document.querySelector('meta[name="theme-color"]')?.setAttribute('content', colour);
}
