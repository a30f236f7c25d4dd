import { get, type Route } from './http/route';
import { marketInfoRoutes } from './marketInfo';

/** The routes of all features; each keeps its own in a file beside this one. */
export const routes: readonly Route[] = [
  get('/spot/api/sapi/v1/head', () => null),
  ...marketInfoRoutes,
];
