import { dispatchDeepLink, push } from '@/navigation';
import type { PushData } from '@/platform/push';

/** The app comes to the front first, then the page opens. */
const SETTLE_MS = 500;

const later = (action: () => void) => setTimeout(action, SETTLE_MS);

/** Goes to what a tapped notification is about. */
export function openNotification(notification: PushData): void {
  const { sign, deeplink } = notification;
  switch (String(sign).toLowerCase()) {
    case 'wallettransfer':
    case 'innertransfer':
      later(() => push('/dwDepositRecordDetailScreen', { record: notification }));
      break;
    case 'fluctuation':
    case 'breakout':
      if (typeof deeplink === 'string' && deeplink) later(() => dispatchDeepLink(deeplink));
  }
}
