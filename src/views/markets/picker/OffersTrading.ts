import { createContext } from 'react';

/**
 * Where a symbol is chosen for a trade page, a tap on its row leads there, and its menu to no other page. Beside a chart
 * the choice is only of what is looked at.
 */
export const OffersTrading = createContext(false);
