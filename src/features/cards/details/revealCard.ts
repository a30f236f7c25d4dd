import { CARD_API, type UserCard } from '@/data/cards';
import { push } from '@/navigation';
import { post, reasonOf, responseIsSuccess } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import { proveFor } from '@/views/security/verification';
import { type CardDetails, readCardDetails } from './CardDetails';

/** Taken out once, by the page that shows it: going forward to that page again finds nothing. */
interface Revealed {
  details: CardDetails | null;
}

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    cardDetails: Revealed;
  }
}

/** Asks for proof, each time anew, and shows all that is on a card. */
export async function revealCard({ cardNo }: UserCard) {
  const session = currentSession();
  const isHere = watchPlace();
  const revealed: Revealed = { details: null };
  await proveFor('card')(async (proof, canAskAgain) => {
    const answer = await post(`${CARD_API}/user/cardDetail`, {
      body: { cardNo, ...proof },
      read: readCardDetails,
      session,
    });
    if (!responseIsSuccess(answer)) {
      const message = reasonOf(answer, l10nTranslate('assets_retryError'));
      // After a passkey there is no sheet that says it.
      if (!canAskAgain && isHere()) showToast(message);
      return { isDone: false, message };
    }
    revealed.details = answer.data;
    return { isDone: true, data: null, spent: true };
  });
  if (revealed.details && isCurrent(session) && isHere()) {
    void push('/zIzavDetailsScreen', { card: revealed });
  }
}
