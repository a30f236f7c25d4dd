/*
 * Bell that opens the message center. One unread count drives both parts: with 3 unread, the badge
 * is visible and the label receives 3.
 */
import { Bell } from 'lucide-react';
import { useUnreadCount } from '@/data/messages';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { UnreadBadge } from './UnreadBadge';

export function MessagesButton() {
  const t = useText();
  const unread = useUnreadCount();
  return (
    <UnreadBadge isVisible={unread > 0}>
      <IconButton
        icon={Bell}
        label={t('home_messages', { count: unread })}
        onClick={() => push('/messageCenter')}
      />
    </UnreadBadge>
  );
}
