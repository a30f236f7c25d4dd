import { dispatchDeepLink, push } from '@/navigation';
import { type ApiResult, failureMessageOf, responseIsSuccess } from '@/net/http';
import { currentSession, isSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { isCampaignLink, payeeKeyOf, readCampaignLink, redPacketCode } from './codes';
import { openInternalTransfer, openQrScanner } from './openQrScanner';
import {
  type PendingOperation,
  requestLoginDevice,
  requestScanVerification,
  requestTransferPayload,
} from './queries';

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    qrVerification: PendingOperation;
  }
}

const tell = (key: string) => showToast(l10nTranslate(key));
const refuse = (answer: ApiResult<unknown>, otherwise = 'assets_qrcodeInvalid') =>
  showToast(failureMessageOf(answer, l10nTranslate(otherwise)));

/** Scans a QR code and opens the page that it is meant for. Asks users to sign in first. */
export async function scanAndOpen(): Promise<void> {
  if (!isSignedIn(currentSession())) {
    void push('/login');
    return;
  }
  const text = await openQrScanner();
  if (text !== null) await openScanned(text);
}

export async function openScanned(text: string): Promise<unknown> {
  if (text === '') return tell('assets_qrcodeInvalid');
  if (text.toUpperCase() === 'CANCEL') return;
  if (isCampaignLink(text)) return openCampaign(text);
  if (text.startsWith('biometric_verification_')) return openOperation(text);
  const passphrase = redPacketCode(text);
  if (passphrase) return push('/redpackScreen', { passphrase });
  if (text.includes('type=')) return openPayee(text);
  return openLogin(text);
}

function openCampaign(text: string) {
  const { id, inviteUserId } = readCampaignLink(text);
  if (id && inviteUserId) dispatchDeepLink(text);
  else tell('assets_dornValeActivityNotExist');
}

/** Opens an operation that was started on another device and must be confirmed on this phone. */
async function openOperation(scanQrcodeString: string) {
  const answer = await blockPageWhile(requestScanVerification(scanQrcodeString));
  const { data } = answer;
  if (!responseIsSuccess(answer) || !data) return refuse(answer);
  if (data.uid !== currentSession().uid) return tell('assets_accountMismatch');
  await push('/dwQrBiometricVerificationScreen', { scanQrcodeString, verificationModel: data });
}

async function openPayee(text: string) {
  const key = payeeKeyOf(text);
  if (!key) return tell('assets_depositQrcodeInvalid');
  const found = await blockPageWhile(requestTransferPayload(key));
  if (responseIsSuccess(found) && found.data) await openInternalTransfer(found.data);
  else refuse(found, 'assets_depositQrcodeInvalid');
}

/** Opens the page on which the user confirms the sign-in of a browser. */
async function openLogin(qrcodeId: string) {
  const answer = await blockPageWhile(requestLoginDevice(qrcodeId));
  if (responseIsSuccess(answer) && answer.data) {
    await push('/scanLogin', { ...answer.data, qrcodeId });
  } else refuse(answer);
}
