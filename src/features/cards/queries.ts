import { CARD_API } from '@/data/cards';
import { flag } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';

/** Whether the user has been to the cards before; null when the exchange doesn't say. */
export async function fetchHasVisited(signal: AbortSignal): Promise<boolean | null> {
  const answer = await post(`${CARD_API}/user/getVisitRecord`, { body: {}, read: flag, signal });
  return responseIsSuccess(answer) ? (answer.data ?? null) : null;
}
