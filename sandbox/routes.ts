import { features } from './features';
import { authRoutes } from './features/auth';
import { balanceRoutes } from './features/balances';
import { favouriteRoutes } from './features/favourites';
import { klineRoutes } from './features/klines';
import { marketInfoRoutes } from './features/marketInfo';
import { coinIconRoutes } from './features/marketInfo/coinIcons';
import { marketTabRoutes } from './features/marketTabs';
import { passkeyRoutes } from './features/passkeys';
import { scanRoutes } from './features/scan';
import { sessionRoutes } from './features/session';
import { pushRoutes } from './features/session/push';
import { shellRoutes } from './features/shell';
import { homeRoutes } from './features/shell/home';
import { spotOrderRoutes } from './features/spotOrders';
import { textPackRoutes } from './features/textPacks';
import { securityVerificationRoutes } from './features/verification';
import { get, type Route } from './http/route';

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
