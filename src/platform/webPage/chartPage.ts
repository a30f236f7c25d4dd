/** The only page of the app's own that may show in a frame: the pro chart, which can do nothing but draw. */
export const CHART_PAGE = '/chart.html';
