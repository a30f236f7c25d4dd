import { anything } from '@/lib/read';
import { post, responseIsSuccess, serverNowMs } from '@/net/http';
import { log } from '@/platform/log';

/**
 * Reports to the exchange that the user has followed the assistant's advice. A failure is only
 * logged, as nothing depends on it.
 */
export async function reportFollowedAdvice(sessionId: string | null | undefined, symbol?: string) {
  if (!sessionId) return;
  const conversation = encodeURIComponent(sessionId);
  // Not a typo: these paths at the exchange contain `aent`.
  const { code, msg } = await post(`/spot/api/aent/conversations/${conversation}/messages`, {
    body: { isOperated: 1, operateTime: serverNowMs(), ...(symbol && { symbol }) },
    read: anything,
  });
  if (!responseIsSuccess({ code }))
    log.warning(`Reporting that the user followed the advice failed: ${msg}`);
}
