import type { SandboxFeature } from '../Feature';
import { noticeRoutes } from './notices';

/** What the exchange announces to everybody. */
export const notices: SandboxFeature = { routes: noticeRoutes };
