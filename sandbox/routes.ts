import { authRoutes } from './auth';
import { balanceRoutes } from './balances';
import { coinIconRoutes } from './coinIcons';
import { favouriteRoutes } from './favourites';
import { features } from './features';
import { homeRoutes } from './home';
import { get, type Route } from './http/route';
import { klineRoutes } from './klines';
import { marketInfoRoutes } from './marketInfo';
import { marketTabRoutes } from './marketTabs';
import { passkeyRoutes } from './passkeys';
import { pushRoutes } from './push';
import { scanRoutes } from './scan';
import { securityVerificationRoutes } from './securityVerification';
import { sessionRoutes } from './session';
import { shellRoutes } from './shell';
import { spotOrderRoutes } from './spotOrders';
import { textPackRoutes } from './textPacks';

/** The routes of all features. */
export const routes: readonly Route[] = [
  get('/spot/api/sapi/v1/head', () => null),
  ...marketInfoRoutes,
  ...marketTabRoutes,
  ...klineRoutes,
  ...favouriteRoutes,
  ...coinIconRoutes,
  ...textPackRoutes,
  ...sessionRoutes,
  ...shellRoutes,
  ...homeRoutes,
  ...authRoutes,
  ...securityVerificationRoutes,
  ...passkeyRoutes,
  ...scanRoutes,
  ...pushRoutes,
  ...balanceRoutes,
  ...spotOrderRoutes,
  ...features.flatMap((feature) => feature.routes ?? []),
];
