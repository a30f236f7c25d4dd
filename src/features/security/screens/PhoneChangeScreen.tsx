import { useState } from 'react';
import { buildSecurityInfo, deviceTime, useVerificationMethods } from '@/data/security';
import { anything } from '@/lib/read';
import { failure, failureMessageOf, post, responseIsSuccess } from '@/net/http';
import { useText } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { PhoneField } from '@/ui-kit/PhoneField/PhoneField';
import { chooseDialCode } from '@/views/countries';
import { ChangePage, type OutcomeDisplay, type RequestedCode } from '../changes/ChangePage';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { ownContactCode, sendPhoneCodeAfterCaptcha, sendPhoneCode } from '../changes/codeRequests';
import { protectionLookUp } from '../changes/protection.lookUp';
import { verifyByCaptcha } from '../changes/verifications';

const SHORTEST = 8;

/**
 * Name of the row for the code sent to the old number. This code is checked separately, and not
 * sent with the change.
 */
const OLD_NUMBER = 'oldNumberCode';

/**
 * Checks the code sent to the old number. The exchange accepts it again for a while, so users who
 * mistype a later code don't need a new message.
 */
async function proveOldNumber(code: string, { refuse }: OutcomeDisplay): Promise<boolean> {
  const body = { smsAuthCode: code, smsAuthVoiceCode: code, uaTime: deviceTime() };
  const proven = await blockPageWhile(
    post('/spot/api/user/opt/unused_mobile_check', { body, read: anything }),
  );
  if (!responseIsSuccess(proven)) refuse(failureMessageOf(proven), OLD_NUMBER);
  return responseIsSuccess(proven);
}

interface NewNumber {
  readonly countryCode: string;
  readonly mobileNumber: string;
}

/** Fields of an older captcha. They are empty now, but the exchange still expects them. */
const OLDER_CAPTCHA = { geetestChallenge: null, geetestValidate: null, geetestSeccode: null };

const titleOf = (isFirst: boolean) => (isFirst ? 'mine_secureBindPhone' : 'mine_secureModifyPhone');

const saveNumber = (
  number: NewNumber,
  codes: object,
  before: string | null,
  words: OutcomeDisplay,
) =>
  changeSecuritySetting(
    {
      key: 'mobile',
      path: '/spot/api/geetest/v4/user/opt/mobile_bind_save',
      body: {
        verificationType: '2',
        ...(before !== null && OLDER_CAPTCHA),
        token: true,
        ...number,
        googleCode: '',
        ...codes,
        securityInfo: buildSecurityInfo(),
      },
      find: protectionLookUp({
        mobile: number.mobileNumber,
        before,
        shown: titleOf(before === null),
      }),
      verification: verifyByCaptcha,
    },
    words,
  );

/**
 * Page for linking the first phone number, or replacing it. The new number must be confirmed with a
 * code of its own.
 */
export function PhoneChangeScreen() {
  const t = useText();
  const { mobile: old, email, hasAuthenticator } = useVerificationMethods();
  const [country, setCountry] = useState({ code: '', dialCode: '' });
  const [mobile, setMobile] = useState('');
  const { dialCode } = country;
  const isLongEnough = mobile.length >= SHORTEST;
  const isValid = isLongEnough && dialCode !== '';

  async function sendToNew() {
    if (!isLongEnough) return failure('-1', t('mine_validatorPhoneError'));
    if (!dialCode) return failure('-1', t('mine_selectPhoneAreaCode'));
    const code = { operationType: '2', countryCode: dialCode, mobile };
    return old ? sendPhoneCodeAfterCaptcha(code) : sendPhoneCode(code);
  }

  const rows: RequestedCode[] = [];
  if (old) {
    rows.push({
      name: OLD_NUMBER,
      type: 'mobile',
      title: t('security_oldPhoneCode'),
      account: old,
      operationType: '3',
      sendCode: () => sendPhoneCodeAfterCaptcha({ operationType: '3' }),
    });
  }
  rows.push({
    name: 'smsAuthCode',
    type: 'mobile',
    title: t(old ? 'mine_secureNewPasswordCode' : 'mine_phoneVerifyCode'),
    account: isValid ? dialCode + mobile : '',
    operationType: '2',
    sendCode: sendToNew,
  });
  if (hasAuthenticator) rows.push({ name: 'googleCode', type: 'google' });
  else if (!old && email) {
    rows.push({ name: 'emailValidCode', ...ownContactCode('email', email, '15') });
  }

  async function submit(
    { [OLD_NUMBER]: oldCode = '', ...codes }: Readonly<Record<string, string>>,
    words: OutcomeDisplay,
  ) {
    if (old && !(await proveOldNumber(oldCode, words))) return false;
    const number = { countryCode: dialCode, mobileNumber: mobile };
    return saveNumber(number, codes, old, words);
  }

  return (
    <ChangePage
      title={t(titleOf(old === null))}
      warning={t('mine_secureModifyPhoneTips')}
      rows={rows}
      isFilled={isValid}
      submit={submit}
    >
      <PhoneField
        size="extraLarge"
        label={t(old ? 'mine_secureNewPhone' : 'mine_phoneNumber')}
        placeholder={t('mine_secureInputNewPhone')}
        value={mobile}
        onChange={setMobile}
        minLength={SHORTEST}
        minLengthError={t('mine_validatorPhoneError')}
        dialCode={dialCode}
        onDialCodeClick={async () => setCountry((await chooseDialCode(country.code)) ?? country)}
      />
    </ChangePage>
  );
}
