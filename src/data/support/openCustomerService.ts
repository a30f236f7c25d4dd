import { push } from '@/navigation';
import { openSupportChat } from '@/platform/supportChat';
import { currentSession, isSignedIn } from '@/session';
import { supportUnread } from './supportUnread';

/**
 * Opens the support chat, or the page for written questions if the chat can't be opened. Users who
 * aren't signed in have to sign in first.
 */
export async function openCustomerService(): Promise<void> {
  if (!isSignedIn(currentSession())) await push('/login');
  const session = currentSession();
  if (!isSignedIn(session)) return;
  supportUnread.setState(0, true);
  if (!(await openSupportChat(session.user))) void push('/personalFeedback');
}
