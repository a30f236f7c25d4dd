import { WifiOff, Wrench } from 'lucide-react';
import { useExchangeState } from '@/net/domains';
import { useIsOnline } from '@/net/networkMonitor';
import { usePricesStandStill } from '@/net/streams';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';

/** Null while all is live. */
function useTrouble() {
  const isOnline = useIsOnline();
  const exchange = useExchangeState();
  const standStill = usePricesStandStill();
  if (!isOnline || exchange === 'unreachable') return 'shell_offline';
  if (exchange === 'closed') return 'shell_maintenance';
  return standStill ? 'shell_standStill' : null;
}

/** Says that what the tabs show is old, and why. It goes by itself when the exchange is back. */
export function ConnectionNotice() {
  const t = useText();
  const trouble = useTrouble();
  if (!trouble) return null;
  const icon = trouble === 'shell_maintenance' ? Wrench : WifiOff;
  return (
    <p role="status" className="connection-notice">
      <Icon icon={icon} size={16} className="text-warning" />
      {t(trouble)}
    </p>
  );
}
