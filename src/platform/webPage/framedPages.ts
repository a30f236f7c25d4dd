export const CHART_PAGE = '/chart.html';
export const WINDOW_PAGE = '/window.html';

/**
 * The only pages of the app's own that may show in a frame: the pro chart and the floating window.
 * They can do nothing but draw, and tell the app what was tapped.
 */
export const FRAMED_PAGES: readonly string[] = [CHART_PAGE, WINDOW_PAGE];
