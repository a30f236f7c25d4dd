import { provideChartStart } from '@/views/markets';

export { routes } from './routes';

/** So that the first chart opens as fast as every other. */
export async function preloadKline() {
  const [{ askForCandles }] = await Promise.all([
    import('./chart/askForCandles'),
    import('./screens/KlineScreen'),
    import('./proChart/ProChart'),
  ]);
  provideChartStart(askForCandles);
}
