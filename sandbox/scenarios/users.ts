import { DEMO_PASSWORD } from '../accounts';
import type { Scenario } from './Scenario';

const NEW_USER = { uid: '10000009', email: 'new@tembix.test', nickName: 'New' };

export const userScenarios: readonly Scenario[] = [
  {
    // An account that has done nothing yet, however often the scenario begins.
    name: 'new user',
    begin({ accounts }) {
      accounts.expireAll(NEW_USER.uid);
      accounts.add({ ...NEW_USER, features: new Map() }, DEMO_PASSWORD);
    },
  },
];
