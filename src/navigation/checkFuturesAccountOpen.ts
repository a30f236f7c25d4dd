import { keyedDebounce } from '@/lib/keyedDebounce';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { pushUnlessCurrent } from './navigate';
import { ports } from './ports';

let isOffering = false;

/** Nothing opens over another page or tab, where the user is by then. */
async function offerOnce(isHere: () => boolean) {
  if (isOffering || !isHere()) return;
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
  if (!isOpen && offer) {
    const isHere = watchPlace();
    keyedDebounce('chkFuturesOpen', 500, () => offerOnce(isHere));
  }
  return isOpen;
}
