import { type ApiResult, responseIsSuccess } from '@/net/http';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';

interface ProfileChange {
  readonly part: 'nickName' | 'avatarUrl';
  readonly value: string;
  readonly send: () => Promise<ApiResult<unknown>>;
}

/**
 * Changes the user's name or picture. An answer that was lost, now or at a tap before, changes nothing
 * about what the exchange has done: it is asked who the user is. Null when another account took over.
 */
export async function changeProfile({
  part,
  value,
  send,
}: ProfileChange): Promise<ApiResult<unknown> | null> {
  const session = currentSession();
  const answer = await send();
  if (!isCurrent(session)) return null;
  if (responseIsSuccess(answer)) {
    void refreshSignedInUser();
    return answer;
  }
  const { data: user } = await refreshSignedInUser();
  if (!isCurrent(session)) return null;
  const hasCome = session.user?.[part] !== value && user?.[part] === value;
  return hasCome ? { ...answer, code: '0', msg: '' } : answer;
}
