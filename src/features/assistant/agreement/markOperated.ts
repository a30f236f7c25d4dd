import { anything } from '@/lib/read';
import { post, responseIsSuccess, serverNowMs } from '@/net/http';
import { log } from '@/platform/log';

/** Tells the assistant that the user acts on what it has advised. Nothing waits for it. */
export async function markOperated(sessionId: string | null | undefined, symbol?: string) {
  if (!sessionId) return;
  const conversation = encodeURIComponent(sessionId);
  // This family of paths is called "aent".
  const { code, msg } = await post(`/spot/api/aent/conversations/${conversation}/messages`, {
    body: { isOperated: 1, operateTime: serverNowMs(), ...(symbol && { symbol }) },
    read: anything,
  });
  if (!responseIsSuccess({ code })) log.warning(`advice not marked as acted on: ${msg}`);
}
