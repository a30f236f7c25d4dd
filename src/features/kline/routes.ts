/*
 * Maps the kline paths to loaders that import each screen on demand.
 */
import { cacheFirstResult } from '@/lib/cacheFirstResult';
import type { FeatureRoutes } from '@/navigation';
import { provideProChart } from './edition/chartEdition';

const offerProChart = cacheFirstResult(async () =>
  provideProChart(async () => (await import('./proChart/ProChart')).ProChart),
);

export const routes: FeatureRoutes = {
  '/coinKline/:symbolType': async () => {
    // Awaited first, so the pro chart is already offered when the screen renders.
    await offerProChart();
    return (await import('./screens/KlineScreen')).KlineScreen;
  },
  '/landscapeKlineScreen': async () => (await import('./screens/LandscapeScreen')).LandscapeScreen,
};
