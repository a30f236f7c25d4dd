/*
 * Maps the paths of the red packet screens to functions that import a screen only when its route
 * is opened.
 */
import type { FeatureRoutes } from '@/navigation';

export const routes: FeatureRoutes = {
  '/redpackScreen': async () => (await import('./screens/RedPacketScreen')).RedPacketScreen,
  '/assets/red-packet': async () => (await import('./screens/RedPacketScreen')).PacketLinkScreen,
  '/redpackCreateScreen': async () => (await import('./screens/CreateScreen')).CreateScreen,
  '/redpackRecordsScreen': async () => (await import('./screens/RecordsScreen')).RecordsScreen,
};
