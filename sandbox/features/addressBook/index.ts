import type { SandboxFeature } from '../Feature';
import { payeeRoutes } from './payees';
import { recentRecipientRoutes } from './recentRecipients';
import { savedAddressRoutes } from './savedAddresses';

/** Recipients of an account's withdrawals: saved addresses and users, and recent ones. */
export const addressBook: SandboxFeature = {
  routes: [...savedAddressRoutes, ...payeeRoutes, ...recentRecipientRoutes],
};
