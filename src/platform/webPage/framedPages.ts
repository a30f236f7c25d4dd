export const CHART_PAGE = '/chart.html';
export const FLOATING_WINDOW_PAGE = '/window.html';

/**
 * The app's only pages that may be displayed in a frame: the pro chart and the floating window.
 * They can only display things, and report taps to the app.
 */
export const FRAMED_PAGES: readonly string[] = [CHART_PAGE, FLOATING_WINDOW_PAGE];
