import { record, text } from '@/lib/read';
import { currentConfig } from '@/platform/config';
import { errorText, log } from '@/platform/log';
import { type PushData, startPushService } from '@/platform/push';
import { onSignedIn } from '@/session';
import { openNotification } from './openNotification';
import { setPendingApproval } from './pendingApproval';
import { registerPushClient, savePushClientId } from './savePushClientId';

const readReview = record({ title: text, originUid: text, body: text });

function onMessage(message: PushData) {
  if (message.sign !== 'leaderApplyReviewResult') return;
  try {
    const { title, originUid, body } = readReview(message);
    setPendingApproval({ title, uid: originUid, body });
  } catch (error) {
    log.warning(`review result ignored: ${errorText(error)}`);
  }
}

/** The start-up step "push_notification". */
export async function startPush(): Promise<void> {
  onSignedIn((session) => void registerPushClient(session));
  await startPushService(currentConfig(), {
    onClientId: savePushClientId,
    onMessage,
    onTap: openNotification,
  });
}
