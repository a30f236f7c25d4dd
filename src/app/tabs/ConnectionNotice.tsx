import { WifiOff, Wrench } from 'lucide-react';
import { useExchangeState } from '@/net/domains';
import { useIsOnline } from '@/net/networkMonitor';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';

/** Says that what the tabs show is old, and why. It goes by itself when the exchange is back. */
export function ConnectionNotice() {
  const t = useText();
  const isOnline = useIsOnline();
  const exchange = useExchangeState();
  const isClosed = isOnline && exchange === 'closed';
  if (isOnline && exchange === 'open') return null;
  return (
    <p role="status" className="connection-notice">
      <Icon icon={isClosed ? Wrench : WifiOff} size={16} className="text-warning" />
      {t(isClosed ? 'shell_maintenance' : 'shell_offline')}
    </p>
  );
}
