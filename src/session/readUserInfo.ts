import { flag, integer, orElse, ReadError, type Reader, record, scalarText } from '@/lib/read';

type Fields = Record<string, Reader<unknown>>;
type RecordOf<F extends Fields> = { readonly [K in keyof F]: ReturnType<F[K]> | null };

/**
 * Reads a record whose fields may all be missing, as the exchange sends only those that apply to
 * the user. A field that can't be read counts as missing, too: otherwise the user couldn't sign in.
 */
function partialRecord<F extends Fields>(fields: F): Reader<RecordOf<F>> {
  const members = Object.entries(fields).map(([name, read]) => [name, orElse(read, null)]);
  return record(Object.fromEntries(members));
}

const dateTime: Reader<string> = (value) => {
  if (typeof value === 'string' && /^\d{4}-\d\d/.test(value) && !Number.isNaN(Date.parse(value))) {
    return value;
  }
  throw new ReadError('a date and time', value);
};

const asReceived: Reader<unknown> = (value) => value;

const company = partialRecord({
  otcCompanyMarginNum: scalarText,
  applyStatus: scalarText,
  status: scalarText,
});

const otcCompany = partialRecord({
  marginCoinSymbol: scalarText,
  otcCompanyApplyEmail: scalarText,
  normalTradeLimit: scalarText,
  normalCompanyMarginNum: scalarText,
  status: scalarText,
});

const userFields = {
  googleStatus: integer,
  passkeyStatus: integer,
  is_fancing_open: scalarText,
  is_destroy_open: scalarText,
  mobileNumber: scalarText,
  otc_save_ad_on_off: integer,
  broker_url: scalarText,
  language: scalarText,
  feeCoinRate: scalarText,
  is_wallet_open: scalarText,
  is_broker_open: scalarText,
  capitalPword: scalarText,
  fee_coin_open: scalarText,
  accountStatus: integer,
  isOpenMobileCheck: integer,
  loginPword: scalarText,
  countryCode: scalarText,
  inviteUrl: scalarText,
  antiPhishingCode: scalarText,
  mobileAuthenticatorStatus: integer,
  nickname: scalarText,
  raduvaza_coin_url: scalarText,
  emailAuthenticatorStatus: integer,
  id: scalarText,
  email: scalarText,
  bindEmailStatus: integer,
  c2cNick: scalarText,
  nickName: scalarText,
  isPartnerUser: flag,
  bindPhoneStatus: integer,
  isCapitalPwordSet: integer,
  avatar: scalarText,
  avatarUrl: scalarText,
  useFeeCoinOpen: integer,
  realName: scalarText,
  antiPhishingCodeContent: asReceived,
  regTime: dateTime,
  feeCoin: scalarText,
  userAccount: scalarText,
  inviteCode: scalarText,
  googleAuthenticatorKey: scalarText,
  inviteQECode: scalarText,
  tokenExpireHour: integer,
  googleAuthenticatorStatus: integer,
  isSub: integer,
  userCompanyInfo: company,
  lastLoginIp: scalarText,
  phone_auth_birthday: scalarText,
  ableToAddPid: flag,
  exportExcelAuth: scalarText,
  withdrawWhitelistFlag: integer,
  otcCompanyInfo: otcCompany,
  is_krw_phone_auth: scalarText,
  subUserDepositOpen: integer,
  phone_auth_tel: scalarText,
  levelName: scalarText,
  agentStatus: integer,
  lastLoginTime: scalarText,
  wallet_bind_status: scalarText,
  roleName: scalarText,
  phone_auth_name: scalarText,
  authLevel: integer,
  is_holding_open: scalarText,
  openContract: integer,
  /** Reason why the exchange has rejected the identity documents. */
  notPassReason: scalarText,
};

/** User profile as sent by the exchange. Missing fields are null. Never log it. */
export type UserInfo = RecordOf<typeof userFields>;

export const readUserInfo: Reader<UserInfo> = partialRecord(userFields);
