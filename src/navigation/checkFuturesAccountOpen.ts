import { keyedDebounce } from '@/lib/keyedDebounce';
import { pushUnlessCurrent } from './navigate';
import { ports } from './ports';

let isOffering = false;

async function offerOnce() {
  if (isOffering) return;
  isOffering = true;
  try {
    await ports().offerFuturesAccount();
  } finally {
    isOffering = false;
  }
}

interface Options {
  /** Leads a guest to the sign-in page. */
  readonly signIn?: boolean;
  /** Offers to open a futures account to a user without one. */
  readonly offer?: boolean;
}

/** The guard of all futures features: whether the user may go on. */
export function checkFuturesAccountOpen({ signIn = true, offer = true }: Options = {}): boolean {
  if (!ports().isSignedIn()) {
    if (signIn) pushUnlessCurrent('/login');
    return false;
  }
  const isOpen = ports().hasFuturesAccount();
  if (!isOpen && offer) keyedDebounce('chkFuturesOpen', 500, offerOnce);
  return isOpen;
}
