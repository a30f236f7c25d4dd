/*
 * Decides from the form of a scanned text which of five kinds of code it is, and opens the page
 * for it. scanAndOpen gets the text from the scanner and openScannedCode sorts it. Pending
 * operations, payees and browser sign-ins need details from the exchange, which are fetched while
 * the page is blocked; a failure there ends in a toast and opens nothing.
 */
import { dispatchDeepLink, push } from '@/navigation';
import { type ApiResult, failureMessageOf, responseIsSuccess } from '@/net/http';
import { currentSession, isSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { isCampaignLink, payeeKeyOf, readCampaignLink, redPacketPassphraseOf } from './codes';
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

const showText = (key: string) => showToast(l10nTranslate(key));
const showFailure = (response: ApiResult<unknown>, fallback = 'assets_qrcodeInvalid') =>
  showToast(failureMessageOf(response, l10nTranslate(fallback)));

/** Scans a QR code and opens the page that it is meant for. Asks users to sign in first. */
export async function scanAndOpen(): Promise<void> {
  if (!isSignedIn(currentSession())) {
    void push('/login');
    return;
  }
  // Null means that the user left, and ends here without a message. An empty text goes on and is
  // refused with one.
  const text = await openQrScanner();
  if (text !== null) await openScannedCode(text);
}

export async function openScannedCode(text: string): Promise<unknown> {
  if (text === '') return showText('assets_qrcodeInvalid');
  // Counts as leaving the scanner.
  if (text.toUpperCase() === 'CANCEL') return;
  if (isCampaignLink(text)) return openCampaign(text);
  if (text.startsWith('biometric_verification_')) return openOperation(text);
  const passphrase = redPacketPassphraseOf(text);
  if (passphrase) return push('/redpackScreen', { passphrase });
  if (text.includes('type=')) return openPayee(text);
  return openBrowserSignIn(text);
}

function openCampaign(text: string) {
  const { id, inviteUserId } = readCampaignLink(text);
  if (id && inviteUserId) dispatchDeepLink(text);
  else showText('assets_dornValeActivityNotExist');
}

/** Opens an operation that was started on another device and must be confirmed on this phone. */
async function openOperation(scanQrcodeString: string) {
  const response = await blockPageWhile(requestScanVerification(scanQrcodeString));
  const { data } = response;
  if (!responseIsSuccess(response) || !data) return showFailure(response);
  // The operation must belong to the account that is signed in here. A missing UID is read as
  // null, so it doesn't match a signed-in user's UID either.
  if (data.uid !== currentSession().uid) return showText('assets_accountMismatch');
  await push('/dwQrBiometricVerificationScreen', { scanQrcodeString, verificationModel: data });
}

async function openPayee(text: string) {
  const key = payeeKeyOf(text);
  if (!key) return showText('assets_depositQrcodeInvalid');
  const response = await blockPageWhile(requestTransferPayload(key));
  if (responseIsSuccess(response) && response.data) await openInternalTransfer(response.data);
  else showFailure(response, 'assets_depositQrcodeInvalid');
}

/** Opens the page on which the user confirms the sign-in of a browser. */
async function openBrowserSignIn(qrcodeId: string) {
  // Ordinary text gets this far too. requestLoginDevice answers it with a failure of its own,
  // without a request, if it can't be a sign-in code.
  const response = await blockPageWhile(requestLoginDevice(qrcodeId));
  if (responseIsSuccess(response) && response.data) {
    // The screen needs the code again to confirm the sign-in. It comes after the spread, so no
    // field of the device can replace it.
    await push('/scanLogin', { ...response.data, qrcodeId });
  } else showFailure(response);
}
