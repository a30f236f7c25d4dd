import { dispatchDeepLink, push } from '@/navigation';
import { type ApiResult, reasonOf, responseIsSuccess } from '@/net/http';
import { currentSession, isSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { isCampaignLink, readCampaignLink, receivingKey, redPacketCode } from './codes';
import { openInternalTransfer, openQrScanner } from './openQrScanner';
import {
  type QrVerification,
  requestLoginDevice,
  requestScanVerification,
  requestTransferPayload,
} from './queries';

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    qrVerification: QrVerification;
  }
}

const tell = (key: string) => showToast(l10nTranslate(key));
const refuse = (answer: ApiResult<unknown>, otherwise = 'assets_qrcodeInvalid') =>
  showToast(reasonOf(answer, l10nTranslate(otherwise)));

/** For the scan buttons: reads a code and opens what it is for. A guest is asked to sign in. */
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

/** Something that was begun on another device and waits for this phone. */
async function openOperation(scanQrcodeString: string) {
  const answer = await whileLoading(requestScanVerification(scanQrcodeString));
  const { data } = answer;
  if (!responseIsSuccess(answer) || !data) return refuse(answer);
  if (data.uid !== currentSession().uid) return tell('assets_accountMismatch');
  await push('/dwQrBiometricVerificationScreen', { scanQrcodeString, verificationModel: data });
}

async function openPayee(text: string) {
  const key = receivingKey(text);
  if (!key) return tell('assets_depositQrcodeInvalid');
  const found = await whileLoading(requestTransferPayload(key));
  if (responseIsSuccess(found) && found.data) await openInternalTransfer(found.data);
  else refuse(found, 'assets_depositQrcodeInvalid');
}

/** A browser that would like to be signed in. */
async function openLogin(qrcodeId: string) {
  const answer = await whileLoading(requestLoginDevice(qrcodeId));
  if (responseIsSuccess(answer) && answer.data) {
    await push('/scanLogin', { ...answer.data, qrcodeId });
  } else refuse(answer);
}
