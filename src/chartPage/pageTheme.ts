/*
 * Carries the app's look and language over to the page, both to the document, for its styles, and
 * to the chart's theme or the shared table of texts.
 */
import { findLocale } from '@/texts/locales';
import { textTable } from '@/texts/textTable';
import { buildChartTheme } from '@/ui-kit/chart/config/ChartTheme';
import { themeColour } from '@/ui-kit/theme/themeColour';
import type { ChartColours, ChartTexts, ChartThemeName, WebChartParams } from './protocol';

/** Applies the app's theme to the page. Returns the theme for the chart. */
export function applyPageTheme(
  theme: ChartThemeName,
  { backgroundColor, downColor, upColor }: ChartColours,
  { screen }: Pick<WebChartParams, 'screen'>,
) {
  const { dataset, style } = document.documentElement;
  dataset.colourScheme = theme;
  // Written before the chart's theme is built, so that colours looked up in the page are already
  // the new ones.
  style.setProperty('--color-rise', upColor);
  style.setProperty('--color-fall', downColor);
  style.setProperty('--background-color-page', backgroundColor);
  return buildChartTheme(theme, themeColour, { ...screen, pixelRatio: devicePixelRatio });
}

export function applyPageTexts({ lang, messages }: ChartTexts) {
  // An unknown language falls back to `en-US`, but the app's messages are still used.
  const locale = findLocale(lang) ?? 'en-US';
  document.documentElement.lang = locale;
  textTable.setState({ locale, messages });
}
