import type { Size } from '../units';
import { type Colour, withAlpha } from './colour';

/** Colours and sizes from which the default configuration is built. */
export interface ChartTheme {
  readonly colourScheme: 'light' | 'dark';
  /** Factor for sizes, which grows with the screen: 0.52 on a phone that is 390 pixels wide. */
  readonly scale: number;
  /** Size of a physical pixel of the screen, in CSS pixels. */
  readonly pixel: number;
  readonly colours: ReturnType<typeof coloursOf>;
}

/** Returns the value of a CSS variable, such as `#FFF`. */
type ReadAppColour = (variable: `--${string}`) => string;

/** Converts `#FFF` or `#FFFFFF` to the form `#rrggbbaa`. */
function toColour(hex: string): Colour {
  const digits = hex.trim().slice(1).toLowerCase();
  const full = digits.length < 6 ? digits.replace(/./g, '$&$&') : digits;
  return `#${full.padEnd(8, 'f')}`;
}

const coloursOf = (readAppColour: (variable: `--${string}`) => Colour) => ({
  rise: readAppColour('--color-rise'),
  fall: readAppColour('--color-fall'),
  text: readAppColour('--text-color-primary'),
  axisText: readAppColour('--text-color-secondary'),
  /** Keeps numbers legible over candles. */
  axisBackground: withAlpha(readAppColour('--background-color-page'), 0.8),
  gridLine: readAppColour('--border-color-line'),
  priceLine: readAppColour('--text-color-secondary'),
  crossLine: readAppColour('--text-color-primary'),
  crossText: readAppColour('--text-color-on-strong'),
  crossTextBackground: readAppColour('--background-color-strong'),
  tooltipBackground: withAlpha(readAppColour('--background-color-fill'), 0.94),
  tooltipBorder: readAppColour('--border-color-line-strong'),
  lastPriceBackground: withAlpha(readAppColour('--background-color-fill-strong'), 0.9),
  countDownBackground: readAppColour('--background-color-fill-strong'),
  /** Line of closing prices, when it is painted instead of candles. */
  todayClose: '#4d78ffff' as Colour,
  /** Saved with the settings, but not painted. */
  todayAverage: '#ff9933ff' as Colour,
  drawing: '#448affff' as Colour,
  drawingLabel: '#2196f3ff' as Colour,
});

export const buildChartTheme = (
  colourScheme: ChartTheme['colourScheme'],
  readAppColour: ReadAppColour,
  screen: Size & { readonly pixelRatio: number },
): ChartTheme => ({
  colourScheme,
  scale: Math.min(screen.width / 750, Math.max(screen.height, 700) / 1625),
  pixel: 1 / screen.pixelRatio,
  colours: coloursOf((variable) => toColour(readAppColour(variable))),
});
