import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { watchSupportChat } from '@/platform/supportChat';
import { onSignedIn } from '@/session';

/** Number of unread messages in the support chat. */
export const supportUnread = createStore(() => 0);

/** For the badge on the support button. */
export const useSupportUnread = () => useStore(supportUnread);

export function watchSupportMessages() {
  const setUnread = (unread: number) => supportUnread.setState(unread, true);
  onSignedIn(({ user }) => {
    void watchSupportChat(user, setUnread);
    return () => {
      void watchSupportChat(null, setUnread);
      setUnread(0);
    };
  });
}
