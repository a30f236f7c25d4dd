import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { watchSupportChat } from '@/platform/supportChat';
import { onSignedIn } from '@/session';

/** How many answers wait in the support's chat. */
export const supportUnread = createStore(() => 0);

/** For a mark on the button that leads there. */
export const useSupportUnread = () => useStore(supportUnread);

export function watchCustomerService() {
  const show = (unread: number) => supportUnread.setState(unread, true);
  onSignedIn(({ user }) => {
    void watchSupportChat(user, show);
    return () => {
      void watchSupportChat(null, show);
      show(0);
    };
  });
}
