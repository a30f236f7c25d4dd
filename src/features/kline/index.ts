import { provideCandlePrefetch } from '@/views/markets';

export { routes } from './routes';

/**
 * Loads the code of the chart pages in advance, so that the first chart opens as fast as later
 * ones.
 */
export async function preloadKline() {
  const [{ prefetchCandles }] = await Promise.all([
    import('./chart/prefetchCandles'),
    import('./screens/KlineScreen'),
    import('./proChart/ProChart'),
  ]);
  provideCandlePrefetch(prefetchCandles);
}
