import { createHash } from 'node:crypto';
import { maskedEmail } from '../../accounts';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { forSignedIn, type Route, type SignedInCall } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { defineAccountState } from '../state';
import { confirmOrRejectOperation, scannedOperation } from './operations';

/** Must be the same as `VITE_LOGIN_CODE_SALT` in `.env.sandbox`. */
const LOGIN_CODE_SALT = 'sandbox-salt-0';

/**
 * Sign-in codes that a browser would display. To try one, turn it into a QR code and scan it with
 * the app.
 */
const BROWSERS: Record<string, object> = {
  'web-login-0001': { ipAddress: '203.0.113.7', equipment: 'Chrome on Windows' },
};

const confirmedBrowsersOf = defineAccountState('confirmedBrowsers', () => new Set<string>());

/**
 * Returns the browser that displays the scanned sign-in code. The code expires once the user has
 * confirmed it.
 */
function readScannedBrowser({ exchange, account, body }: SignedInCall) {
  const id = textField(body, 'qrcodeId');
  const sign = createHash('md5').update(`qrcodeId${id}${LOGIN_CODE_SALT}`).digest('hex');
  if (textField(body, 'sign') !== sign) throw badParameter('sign');
  const browser = BROWSERS[id];
  if (!browser || confirmedBrowsersOf(exchange, account).has(id)) {
    throw refusals.scannedCodeExpired();
  }
  return browser;
}

const routes: readonly Route[] = [
  forSignedIn('POST', '/spot/api/app/get_ip_by_qrcode', readScannedBrowser),
  forSignedIn('POST', '/spot/api/app/confirm_pc_login', (call) => {
    readScannedBrowser(call);
    confirmedBrowsersOf(call.exchange, call.account).add(textField(call.body, 'qrcodeId'));
    return true;
  }),
  forSignedIn('POST', '/customer/api/user/scan/qrcode', (call) =>
    scannedOperation(call, textField(call.body, 'scanQrcodeString')),
  ),
  forSignedIn('POST', '/customer/api/user/passkey/result', confirmOrRejectOperation),
  // In the sandbox, the key of a receiving code is the payee's UID and the coin: `10000002-USDT`.
  forSignedIn('POST', '/spot/api/inner-transfer-qrcode/get-transfer-param', (call) => {
    const [uid = '', coinSymbol = ''] = textField(call.body, 'key').split('-');
    const payee = call.exchange.accounts.find(uid);
    if (!payee) throw refusals.scannedCodeExpired();
    const { nickName, email } = payee;
    return { transferUid: Number(uid), coinSymbol, nickName, email: maskedEmail(email) };
  }),
];

export const scan: SandboxFeature = { routes };
