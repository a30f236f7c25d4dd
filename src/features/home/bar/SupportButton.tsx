import { Headphones } from 'lucide-react';
import { openCustomerService, useSupportUnread } from '@/data/support';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { UnreadBadge } from './UnreadBadge';

/** Opens customer service. The dot means unread replies. */
export function SupportButton() {
  const t = useText();
  // The hook may be called inside the JSX because it runs on every render. Putting it behind a
  // condition would break the order of hooks.
  return (
    <UnreadBadge isVisible={useSupportUnread() > 0}>
      <IconButton icon={Headphones} label={t('home_service')} onClick={openCustomerService} />
    </UnreadBadge>
  );
}
