import { push } from '@/navigation';
import { openSupportChat } from '@/platform/supportChat';
import { currentSession, isSignedIn } from '@/session';
import { supportUnread } from './supportUnread';

/** To a person who can help: in the chat, or by a written question where this build has no chat. */
export async function openCustomerService(): Promise<void> {
  if (!isSignedIn(currentSession())) await push('/login');
  const session = currentSession();
  if (!isSignedIn(session)) return;
  supportUnread.setState(0, true);
  if (!(await openSupportChat(session.user))) void push('/personalFeedback');
}
