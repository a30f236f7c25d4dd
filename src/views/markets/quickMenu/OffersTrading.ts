import { createContext } from 'react';

/**
 * In a list to choose from, a tap on a row leads where the user wants to go, and its menu leads to no other page. Beside
 * a chart it does: there the choice is of what is looked at.
 */
export const OffersTrading = createContext(false);
