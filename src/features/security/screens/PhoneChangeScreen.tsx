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
import { CODE_PURPOSES } from '../changes/codePurposes';
import { ownContactCode, sendPhoneCode, sendPhoneCodeAfterCaptcha } from '../changes/codeRequests';
import { protectionLookUp } from '../changes/protection.lookUp';
import { verifyByCaptcha } from '../changes/verifications';

const MIN_NUMBER_LENGTH = 8;

/**
 * Name of the row for the code sent to the old number. This code is checked separately, and not
 * sent with the change.
 */
const OLD_NUMBER_CODE = 'oldNumberCode';

/**
 * Checks the code sent to the old number. The exchange accepts it again for a while, so users who
 * mistype a later code don't need a new message.
 */
async function verifyOldNumber(code: string, { showProblem }: OutcomeDisplay): Promise<boolean> {
  const body = { smsAuthCode: code, smsAuthVoiceCode: code, uaTime: deviceTime() };
  const response = await blockPageWhile(
    post('/spot/api/user/opt/unused_mobile_check', { body, read: anything }),
  );
  if (!responseIsSuccess(response)) showProblem(failureMessageOf(response), OLD_NUMBER_CODE);
  return responseIsSuccess(response);
}

interface NewNumber {
  readonly countryCode: string;
  readonly mobileNumber: string;
}

/** Fields of an older captcha. They are empty now, but the exchange still expects them. */
const EMPTY_OLD_CAPTCHA = { geetestChallenge: null, geetestValidate: null, geetestSeccode: null };

const titleOf = (isFirst: boolean) => (isFirst ? 'mine_secureBindPhone' : 'mine_secureModifyPhone');

const saveNumber = (
  number: NewNumber,
  codes: object,
  before: string | null,
  display: OutcomeDisplay,
) =>
  changeSecuritySetting(
    {
      key: 'mobile',
      path: '/spot/api/geetest/v4/user/opt/mobile_bind_save',
      body: {
        verificationType: '2',
        ...(before !== null && EMPTY_OLD_CAPTCHA),
        // The exchange expects `true` here, not the session's token.
        token: true,
        ...number,
        googleCode: '',
        ...codes,
        securityInfo: buildSecurityInfo(),
      },
      lookUp: protectionLookUp({
        mobile: number.mobileNumber,
        before,
        shown: titleOf(before === null),
      }),
      verification: verifyByCaptcha,
    },
    display,
  );

/**
 * Page for linking the first phone number, or replacing it. The new number must be confirmed with a
 * code of its own.
 */
export function PhoneChangeScreen() {
  const t = useText();
  const { mobile: oldNumber, email, hasAuthenticator } = useVerificationMethods();
  const [country, setCountry] = useState({ code: '', dialCode: '' });
  const [mobile, setMobile] = useState('');
  const { dialCode } = country;
  const isLongEnough = mobile.length >= MIN_NUMBER_LENGTH;
  const isValid = isLongEnough && dialCode !== '';

  async function sendCodeToNewNumber() {
    if (!isLongEnough) return failure('-1', t('mine_validatorPhoneError'));
    if (!dialCode) return failure('-1', t('mine_selectPhoneAreaCode'));
    const request = { operationType: CODE_PURPOSES.linkContact, countryCode: dialCode, mobile };
    return oldNumber ? sendPhoneCodeAfterCaptcha(request) : sendPhoneCode(request);
  }

  const rows: RequestedCode[] = [];
  if (oldNumber) {
    rows.push({
      name: OLD_NUMBER_CODE,
      type: 'mobile',
      title: t('security_oldPhoneCode'),
      account: oldNumber,
      operationType: CODE_PURPOSES.replacePhone,
      sendCode: () => sendPhoneCodeAfterCaptcha({ operationType: CODE_PURPOSES.replacePhone }),
    });
  }
  rows.push({
    name: 'smsAuthCode',
    type: 'mobile',
    title: t(oldNumber ? 'mine_secureNewPasswordCode' : 'mine_phoneVerifyCode'),
    account: isValid ? dialCode + mobile : '',
    operationType: CODE_PURPOSES.linkContact,
    sendCode: sendCodeToNewNumber,
  });
  if (hasAuthenticator) rows.push({ name: 'googleCode', type: 'google' });
  else if (!oldNumber && email) {
    rows.push({
      name: 'emailValidCode',
      ...ownContactCode('email', email, CODE_PURPOSES.changeContact),
    });
  }

  async function submit(
    { [OLD_NUMBER_CODE]: oldCode = '', ...codes }: Readonly<Record<string, string>>,
    display: OutcomeDisplay,
  ) {
    if (oldNumber && !(await verifyOldNumber(oldCode, display))) return false;
    const number = { countryCode: dialCode, mobileNumber: mobile };
    return saveNumber(number, codes, oldNumber, display);
  }

  return (
    <ChangePage
      title={t(titleOf(oldNumber === null))}
      warning={t('mine_secureModifyPhoneTips')}
      rows={rows}
      isFilled={isValid}
      submit={submit}
    >
      <PhoneField
        size="extraLarge"
        label={t(oldNumber ? 'mine_secureNewPhone' : 'mine_phoneNumber')}
        placeholder={t('mine_secureInputNewPhone')}
        value={mobile}
        onChange={setMobile}
        minLength={MIN_NUMBER_LENGTH}
        minLengthError={t('mine_validatorPhoneError')}
        dialCode={dialCode}
        onDialCodeClick={async () => setCountry((await chooseDialCode(country.code)) ?? country)}
      />
    </ChangePage>
  );
}
