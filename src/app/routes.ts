import type { FeatureRoutes } from '@/navigation';
import { MainPage } from './tabs/MainPage';

/** The tab page is the first that is shown, so it comes with the app itself. */
export const routes: FeatureRoutes = { '/main/:pageIndex/:timestamp': async () => MainPage };
