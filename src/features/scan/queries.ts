import {
  anything,
  decimalOrNull,
  decimalText,
  integerOrNull,
  optional,
  type Reader,
  record,
  textForm,
  textOrEmpty,
} from '@/lib/read';
import { type ApiResult, failure, post } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { findBrowserSignIn } from './browserSignIn.lookUp';
import { loginQrSign, mayBeLoginCode } from './codes';

/** An operation begun on another device, which waits for this phone's consent. */
export interface QrVerification {
  /** 0 internal transfer, 1 withdrawal, 2 red packet; null where it isn't told. */
  readonly operationType: number | null;
  readonly uid: string | null;
  readonly paymentAccount: string | null;
  readonly linkAddr: string | null;
  readonly transferNetwork: string | null;
  readonly symbol: string | null;
  readonly amount: string;
  /** The fee; null where it isn't told. */
  readonly free: string | null;
}

const readVerification: Reader<QrVerification> = record({
  operationType: integerOrNull,
  uid: optional(textForm),
  paymentAccount: optional(textForm),
  linkAddr: optional(textForm),
  transferNetwork: optional(textForm),
  symbol: optional(textForm),
  amount: decimalText,
  free: decimalOrNull,
});

export const requestScanVerification = (scanQrcodeString: string) =>
  post('/customer/api/user/scan/qrcode', { body: { scanQrcodeString }, read: readVerification });

/** Who a receiving code belongs to, and which coin they would like. */
export interface TransferQrPayload {
  readonly transferUid: string;
  readonly coinSymbol: string;
  readonly nickName: string;
  readonly email: string;
  readonly fullName: string;
  readonly icon: string;
  readonly avatarUrl: string;
}

const readPayload: Reader<TransferQrPayload> = record({
  transferUid: optional(textForm, ''),
  coinSymbol: textOrEmpty,
  nickName: textOrEmpty,
  email: textOrEmpty,
  fullName: textOrEmpty,
  icon: textOrEmpty,
  avatarUrl: textOrEmpty,
});

export const requestTransferPayload = (key: string) =>
  post('/spot/api/inner-transfer-qrcode/get-transfer-param', { body: { key }, read: readPayload });

/** The browser that asks to be signed in. */
interface LoginDeviceInfo {
  readonly ipAddress: string;
  readonly equipment: string;
}

/** Nobody lets in what isn't named: without both there is no question to ask. */
const readDevice: Reader<LoginDeviceInfo> = record({ ipAddress: textForm, equipment: textForm });

/** A text that can't be a sign-in code is refused here and sent nowhere. */
export async function requestLoginDevice(qrcodeId: string): Promise<ApiResult<LoginDeviceInfo>> {
  if (!mayBeLoginCode(qrcodeId)) return failure('-1', l10nTranslate('assets_qrcodeInvalid'));
  const body = { qrcodeId, sign: loginQrSign(qrcodeId) };
  return post('/spot/api/app/get_ip_by_qrcode', { body, read: readDevice });
}

/** Signs that browser in as the user. */
export const signingBrowserIn = (qrcodeId: string) => ({
  key: 'browserSignIn',
  path: '/spot/api/app/confirm_pc_login',
  body: { qrcodeId, sign: loginQrSign(qrcodeId) },
  read: anything,
  find: findBrowserSignIn(null),
});
