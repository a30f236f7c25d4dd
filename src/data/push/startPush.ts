import { record, text } from '@/lib/read';
import { dispatchDeepLink, push } from '@/navigation';
import { currentConfig } from '@/platform/config';
import { describeError, log } from '@/platform/log';
import { type PushData, startPushService } from '@/platform/push';
import { onSignedIn } from '@/session';
import { registerPushClient, savePushClientId } from './savePushClientId';
import { unseenLeaderApproval } from './unseenLeaderApproval';

/** Time for the app to come to the foreground before the page opens. */
const OPEN_DELAY_MS = 500;

const openLater = (action: () => void) => setTimeout(action, OPEN_DELAY_MS);

/** Opens the page that a tapped notification is about. */
function openNotification(notification: PushData): void {
  const { sign, deeplink } = notification;
  switch (String(sign).toLowerCase()) {
    case 'wallettransfer':
    case 'innertransfer':
      openLater(() => push('/dwDepositRecordDetailScreen', { record: notification }));
      break;
    case 'fluctuation':
    case 'breakout':
      if (typeof deeplink === 'string' && deeplink) openLater(() => dispatchDeepLink(deeplink));
  }
}

const readReview = record({ title: text, originUid: text, body: text });

function onMessage(message: PushData) {
  if (message.sign !== 'leaderApplyReviewResult') return;
  try {
    const { title, originUid, body } = readReview(message);
    unseenLeaderApproval.set({ title, uid: originUid, body });
  } catch (error) {
    log.warning(
      `Reading the review result of a lead trader application failed: ${describeError(error)}`,
    );
  }
}

export async function startPush(): Promise<void> {
  onSignedIn((session) => void registerPushClient(session));
  await startPushService(currentConfig(), {
    onClientId: savePushClientId,
    onMessage,
    onTap: openNotification,
  });
}
