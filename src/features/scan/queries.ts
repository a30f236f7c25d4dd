import {
  anything,
  decimalOrNull,
  decimalText,
  integerOrNull,
  optional,
  type Reader,
  record,
  scalarText,
  textOrEmpty,
} from '@/lib/read';
import { type ApiResult, failure, post } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { browserSignInLookUp } from './browserSignIn.lookUp';
import { loginQrSign, mayBeLoginCode } from './codes';

/** An operation that was started on another device and must be confirmed on this phone. */
export interface PendingOperation {
  /** 0: transfer to another user, 1: withdrawal, 2: red packet. Null if unknown. */
  readonly operationType: number | null;
  readonly uid: string | null;
  readonly paymentAccount: string | null;
  readonly linkAddr: string | null;
  readonly transferNetwork: string | null;
  readonly symbol: string | null;
  readonly amount: string;
  /** The fee. Null if unknown. */
  readonly free: string | null;
}

const readPendingOperation: Reader<PendingOperation> = record({
  operationType: integerOrNull,
  uid: optional(scalarText),
  paymentAccount: optional(scalarText),
  linkAddr: optional(scalarText),
  transferNetwork: optional(scalarText),
  symbol: optional(scalarText),
  amount: decimalText,
  free: decimalOrNull,
});

export const requestScanVerification = (scanQrcodeString: string) =>
  post('/customer/api/user/scan/qrcode', {
    body: { scanQrcodeString },
    read: readPendingOperation,
  });

/** The payee of a scanned payment code, and the coin in which they want to be paid. */
export interface TransferQrPayload {
  readonly transferUid: string;
  readonly coinSymbol: string;
  readonly nickName: string;
  readonly email: string;
  readonly fullName: string;
  readonly icon: string;
  readonly avatarUrl: string;
}

const readPayee: Reader<TransferQrPayload> = record({
  transferUid: optional(scalarText, ''),
  coinSymbol: textOrEmpty,
  nickName: textOrEmpty,
  email: textOrEmpty,
  fullName: textOrEmpty,
  icon: textOrEmpty,
  avatarUrl: textOrEmpty,
});

export const requestTransferPayload = (key: string) =>
  post('/spot/api/inner-transfer-qrcode/get-transfer-param', { body: { key }, read: readPayee });

/** The browser in which the user wants to sign in. */
interface LoginDeviceInfo {
  readonly ipAddress: string;
  readonly equipment: string;
}

/** Both fields are required: the user must be able to recognise the browser before they confirm. */
const readDevice: Reader<LoginDeviceInfo> = record({
  ipAddress: scalarText,
  equipment: scalarText,
});

/**
 * Fetches the browser that displays a sign-in code. A text that can't be such a code isn't sent.
 */
export async function requestLoginDevice(qrcodeId: string): Promise<ApiResult<LoginDeviceInfo>> {
  if (!mayBeLoginCode(qrcodeId)) return failure('-1', l10nTranslate('assets_qrcodeInvalid'));
  const body = { qrcodeId, sign: loginQrSign(qrcodeId) };
  return post('/spot/api/app/get_ip_by_qrcode', { body, read: readDevice });
}

/** Returns the action that signs the user in on the browser that shows the code. */
export const browserSignInAction = (qrcodeId: string) => ({
  key: 'browserSignIn',
  path: '/spot/api/app/confirm_pc_login',
  body: { qrcodeId, sign: loginQrSign(qrcodeId) },
  read: anything,
  lookUp: browserSignInLookUp(null),
});
