import { post, type Route } from '../../http/route';

/** What the home page is made of, and what all of the app takes from it. */
export const homeRoutes: readonly Route[] = [
  post('/spot/api/app/common/index_v6', () => ({ inviteUrl: 'https://www.tembix.test/join' })),
];
