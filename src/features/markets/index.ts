export { routes } from './routes';

/**
 * Imports the page's module when called, not when this one loads.
 */
export const marketTab = async () => (await import('./screens/MarketTabPage')).MarketTabPage;
