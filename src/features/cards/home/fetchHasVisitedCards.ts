import { CARD_API } from '@/data/cards';
import { flag } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';

/**
 * Returns whether the user has opened the card page before, or null if that is unknown. The
 * exchange counts this request as a visit.
 */
export async function fetchHasVisitedCards(): Promise<boolean | null> {
  const response = await post(`${CARD_API}/user/getVisitRecord`, { body: {}, read: flag });
  return responseIsSuccess(response) ? (response.data ?? null) : null;
}
