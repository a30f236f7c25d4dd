import { flag, integer, orElse, ReadError, type Reader, record, textForm } from '@/lib/read';

type Fields = Record<string, Reader<unknown>>;
type RecordOf<F extends Fields> = { readonly [K in keyof F]: ReturnType<F[K]> | null };

/**
 * Any of the members may be missing, as the exchange fills only those that apply to the user. One that
 * can't be read counts as missing too: it must not lock its user out.
 */
function partial<F extends Fields>(fields: F): Reader<RecordOf<F>> {
  const members = Object.entries(fields).map(([name, read]) => [name, orElse(read, null)]);
  return record(Object.fromEntries(members));
}

const dateTime: Reader<string> = (value) => {
  if (typeof value === 'string' && /^\d{4}-\d\d/.test(value) && !Number.isNaN(Date.parse(value))) {
    return value;
  }
  throw new ReadError('a date and time', value);
};

const asSent: Reader<unknown> = (value) => value;

const company = partial({
  otcCompanyMarginNum: textForm,
  applyStatus: textForm,
  status: textForm,
});

const otcCompany = partial({
  marginCoinSymbol: textForm,
  otcCompanyApplyEmail: textForm,
  normalTradeLimit: textForm,
  normalCompanyMarginNum: textForm,
  status: textForm,
});

const userFields = {
  googleStatus: integer,
  passkeyStatus: integer,
  is_fancing_open: textForm,
  is_destroy_open: textForm,
  mobileNumber: textForm,
  otc_save_ad_on_off: integer,
  broker_url: textForm,
  language: textForm,
  feeCoinRate: textForm,
  is_wallet_open: textForm,
  is_broker_open: textForm,
  capitalPword: textForm,
  fee_coin_open: textForm,
  accountStatus: integer,
  isOpenMobileCheck: integer,
  loginPword: textForm,
  countryCode: textForm,
  inviteUrl: textForm,
  antiPhishingCode: textForm,
  mobileAuthenticatorStatus: integer,
  nickname: textForm,
  raduvaza_coin_url: textForm,
  emailAuthenticatorStatus: integer,
  id: textForm,
  email: textForm,
  bindEmailStatus: integer,
  c2cNick: textForm,
  nickName: textForm,
  isPartnerUser: flag,
  bindPhoneStatus: integer,
  isCapitalPwordSet: integer,
  avatar: textForm,
  avatarUrl: textForm,
  useFeeCoinOpen: integer,
  realName: textForm,
  antiPhishingCodeContent: asSent,
  regTime: dateTime,
  feeCoin: textForm,
  userAccount: textForm,
  inviteCode: textForm,
  googleAuthenticatorKey: textForm,
  inviteQECode: textForm,
  tokenExpireHour: integer,
  googleAuthenticatorStatus: integer,
  isSub: integer,
  userCompanyInfo: company,
  lastLoginIp: textForm,
  phone_auth_birthday: textForm,
  ableToAddPid: flag,
  exportExcelAuth: textForm,
  withdrawWhitelistFlag: integer,
  otcCompanyInfo: otcCompany,
  is_krw_phone_auth: textForm,
  subUserDepositOpen: integer,
  phone_auth_tel: textForm,
  levelName: textForm,
  agentStatus: integer,
  lastLoginTime: textForm,
  wallet_bind_status: textForm,
  roleName: textForm,
  phone_auth_name: textForm,
  authLevel: integer,
  is_holding_open: textForm,
  openContract: integer,
  /** What was wrong with the papers that the exchange has refused. */
  notPassReason: textForm,
};

/** The profile as the exchange sends it; what it leaves out is null. Never log one. */
export type UserInfo = RecordOf<typeof userFields>;

export const readUserInfo: Reader<UserInfo> = partial(userFields);
