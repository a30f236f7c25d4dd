import { keyedDebounce } from '@/lib/keyedDebounce';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { pushUnlessCurrent } from './navigate';
import { ports } from './ports';

let isOffering = false;

/** Offers a futures account, unless the user has gone to another page or tab meanwhile. */
async function offerOnce(isStillHere: () => boolean) {
  if (isOffering || !isStillHere()) return;
  isOffering = true;
  try {
    await ports().offerFuturesAccount();
  } finally {
    isOffering = false;
  }
}

interface Options {
  /** Whether to open the sign-in page for users who aren't signed in. */
  readonly signIn?: boolean;
  /** Whether to offer a futures account to users who have none. */
  readonly offer?: boolean;
}

/**
 * Returns whether the user can use futures features. Otherwise opens the sign-in page, or offers to
 * open a futures account.
 */
export function checkFuturesAccountOpen({ signIn = true, offer = true }: Options = {}): boolean {
  if (!ports().isSignedIn()) {
    if (signIn) pushUnlessCurrent('/login');
    return false;
  }
  const isOpen = ports().hasFuturesAccount();
  if (!isOpen && offer) {
    const isStillHere = createStillHereCheck();
    keyedDebounce('chkFuturesOpen', 500, () => offerOnce(isStillHere));
  }
  return isOpen;
}
