import { Headphones } from 'lucide-react';
import { openCustomerService, useSupportUnread } from '@/data/support';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { WithDot } from './WithDot';

/** To a person who can help, with a dot while an answer waits. */
export function ServiceButton() {
  const t = useText();
  return (
    <WithDot isShown={useSupportUnread() > 0}>
      <IconButton icon={Headphones} label={t('home_service')} onClick={openCustomerService} />
    </WithDot>
  );
}
