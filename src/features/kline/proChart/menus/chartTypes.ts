/**
 * Chart types in the order of the menu: number in the chart's protocol, text key of the name, and
 * SVG path of the icon.
 */
export const CHART_TYPES = [
  [0, 'market_klineTypeBars', 'M6 4v12M3 7h3M6 13h3M14 3v11M11 11h3M14 6h3'],
  [1, 'market_klineTypeCandles', 'M6 3v14M4 6h4v7H4zM14 3v14M12 8h4v6h-4z'],
  [9, 'market_klineTypeHollowCandles', 'M6 3v3M6 13v4M4 6h4v7H4zM14 3v4M14 14v3M12 7h4v7h-4z'],
  [13, 'market_klineTypeColumn', 'M3 17v-6h3v6M8.5 17V4h3v13M14 17V8h3v9'],
  [14, 'market_klineTypeKlineMarkers', 'M3 14l5-6 4 3 5-7M3 14h.01M8 8h.01M12 11h.01M17 4h.01'],
  [2, 'market_klineTypeLine', 'M3 14l5-6 4 3 5-7'],
  [15, 'market_klineTypeStepline', 'M2 15h4V9h5v3h4V5h3'],
  [3, 'market_klineTypeArea', 'M3 13l5-5 4 3 5-7v13H3z'],
  [16, 'market_klineTypeHlcArea', 'M3 8l5-4 4 3 5-4M3 12l5-3 4 3 5-5M3 17l5-3 4 2 5-4'],
  [10, 'market_klineTypeBaseline', 'M2 10h2M7 10h2M12 10h2M17 10h1M3 14l4-8 5 9 5-10'],
  [12, 'market_klineTypeHilo', 'M4 7h3v9H4zM9 3h3v9H9zM14 6h3v8h-3z'],
  [
    8,
    'market_klineTypeHeikenAshi',
    'M5 9v8M3.500 11h3v4h-3zM10 5v10M8.500 7h3v6h-3zM15 2v9M13.500 4h3v5h-3z',
  ],
  [4, 'market_klineTypeRenko', 'M2 12h4v4H2zM6 8h4v4H6zM10 4h4v4h-4zM14 8h4v4h-4z'],
  [7, 'market_klineTypeLineBreak', 'M3 11h3v6H3zM7 7h3v4H7zM11 3h3v4h-3zM15 3h3v10h-3z'],
  [5, 'market_klineTypeKagi', 'M4 16V6h4v7h4V3h4v12'],
  [
    6,
    'market_klineTypePointFigure',
    'M3 4l4 4M7 4L3 8M3 12l4 4M7 12l-4 4M14 4a2 2 0 1 0 .01 0M14 12a2 2 0 1 0 .01 0',
  ],
] as const;
