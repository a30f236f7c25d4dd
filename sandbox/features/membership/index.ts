import { forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { LEVELS, nextLevelOf } from './levels';

export const membership: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/spot/api/membership/get_level_fee_config_list', () => ({
      condition: {},
      list: LEVELS,
    })),
    forSignedIn('POST', '/spot/api/membership/next_level_user_satisfy', ({ exchange, account }) => {
      const next = nextLevelOf(exchange, account);
      return { levelInfo: [], levelId: next?.levelId ?? '', levelName: next?.levelName ?? '' };
    }),
  ],
};
