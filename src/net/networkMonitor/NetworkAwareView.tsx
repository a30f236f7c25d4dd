import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { useIsOnline } from './networkMonitor';

interface Props {
  children: ReactNode;
  /** Stands in for the content while there is no network. */
  offline?: ReactNode;
  /** Usually a reload of what the content shows. */
  onReconnected?: () => void;
}

export function NetworkAwareView({ children, offline = children, onReconnected }: Props) {
  const online = useIsOnline();
  const wasOffline = useRef(false);
  const reconnected = useEffectEvent(() => onReconnected?.());

  useEffect(() => {
    if (online && wasOffline.current) reconnected();
    wasOffline.current = !online;
  }, [online]);

  return online ? children : offline;
}
