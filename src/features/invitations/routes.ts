import type { FeatureRoutes } from '@/navigation';

const records = () => import('./screens/RecordsScreen');

export const routes: FeatureRoutes = {
  '/inviteHome': async () => (await import('./screens/InviteScreen')).InviteScreen,
  '/inviteRankList': async () => (await import('./screens/RankingScreen')).RankingScreen,
  '/inviteRecord': async () => (await records()).RecordsScreen,
  '/inviteRecordList': async () => (await records()).InvitationsScreen,
  '/inviteRebate': async () => (await records()).RewardsScreen,
};
