import { CARD_API, type UserCard } from '@/data/cards';
import { push } from '@/navigation';
import { failureMessageOf, post, responseIsSuccess } from '@/net/http';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';
import { verifyForAction } from '@/views/security/verification';
import { type CardDetails, readCardDetails } from './CardDetails';

/**
 * Cleared by the page that displays the details, so that going forward to it in the browser's
 * history doesn't show them again.
 */
interface RevealedCard {
  details: CardDetails | null;
}

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    cardDetails: RevealedCard;
  }
}

/** Asks the user for verification every time, then opens the page with all details of the card. */
export async function revealCard({ cardNo }: UserCard) {
  const session = currentSession();
  const isStillHere = createStillHereCheck();
  const revealed: RevealedCard = { details: null };
  await verifyForAction('card')(async (verification, canAskAgain) => {
    const response = await post(`${CARD_API}/user/cardDetail`, {
      body: { cardNo, ...verification },
      read: readCardDetails,
      session,
    });
    if (!responseIsSuccess(response)) {
      const message = failureMessageOf(response, l10nTranslate('assets_retryError'));
      // After a passkey, no sheet is open that could show the error.
      if (!canAskAgain && isStillHere()) showToast(message);
      return { isDone: false, message };
    }
    revealed.details = response.data;
    return { isDone: true, data: null, areCodesUsed: true };
  });
  if (revealed.details && isCurrentSession(session) && isStillHere()) {
    void push('/zIzavDetailsScreen', { card: revealed });
  }
}
