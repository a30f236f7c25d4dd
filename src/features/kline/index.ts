export { provideWebChart, type WebChartProps } from './edition/chartEdition';
export { routes } from './routes';

/** So that the first chart opens as fast as every other. */
export const preloadKline = async () => void (await import('./screens/KlineScreen'));
