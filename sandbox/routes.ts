import { authRoutes } from './auth';
import { coinIconRoutes } from './coinIcons';
import { favouriteRoutes } from './favourites';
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
import { textPackRoutes } from './textPacks';

/** The routes of all features; each keeps its own in a file beside this one. */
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
  ...authRoutes,
  ...securityVerificationRoutes,
  ...passkeyRoutes,
  ...scanRoutes,
  ...pushRoutes,
];
