import { createContext } from 'react';

/**
 * Whether the long-press menu of a row offers to open the symbol's trade page. False when choosing
 * a symbol for a trade page, as a tap on the row leads there anyway. True next to a chart, where a
 * tap only switches the chart.
 */
export const OffersTradingContext = createContext(false);
