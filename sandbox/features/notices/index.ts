import type { SandboxFeature } from '../Feature';
import { noticeRoutes } from './notices';

/** Announcements of the exchange to all users. */
export const notices: SandboxFeature = { routes: noticeRoutes };
