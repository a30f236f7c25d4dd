import { useState } from 'react';
import { securityInfo, uaTime, useProtection } from '@/data/security';
import { anything } from '@/lib/read';
import { failure, post, reasonOf, responseIsSuccess } from '@/net/http';
import { useText } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { PhoneField } from '@/ui-kit/PhoneField/PhoneField';
import { chooseDialCode } from '@/views/countries';
import { ChangePage, type CodeRow, type PageWords } from '../changes/ChangePage';
import { changeProtection } from '../changes/changeProtection';
import { ownCode, sendAfterCaptcha, sendToPhone } from '../changes/codeRequests';
import { proveByCaptcha } from '../changes/proofs';
import { findProtection } from '../changes/protection.lookUp';

const SHORTEST = 8;

/** The row of the code that the old number gets. */
const OLD_NUMBER = 'oldNumberCode';

/** The exchange remembers it for a while: who mistypes a later code needs no second message. */
async function proveOldNumber(code: string, { refuse }: PageWords): Promise<boolean> {
  const body = { smsAuthCode: code, smsAuthVoiceCode: code, uaTime: uaTime() };
  const proven = await whileLoading(
    post('/spot/api/user/opt/unused_mobile_check', { body, read: anything }),
  );
  if (!responseIsSuccess(proven)) refuse(reasonOf(proven), OLD_NUMBER);
  return responseIsSuccess(proven);
}

interface NewNumber {
  readonly countryCode: string;
  readonly mobileNumber: string;
}

/** An older captcha filled these; the exchange still looks for them. */
const OLDER_CAPTCHA = { geetestChallenge: null, geetestValidate: null, geetestSeccode: null };

const titleOf = (isFirst: boolean) => (isFirst ? 'mine_secureBindPhone' : 'mine_secureModifyPhone');

const saveNumber = (number: NewNumber, codes: object, before: string | null, words: PageWords) =>
  changeProtection(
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
        securityInfo: securityInfo(),
      },
      find: findProtection({
        mobile: number.mobileNumber,
        before,
        shown: titleOf(before === null),
      }),
      proof: proveByCaptcha,
    },
    words,
  );

/** The first number of an account, or a new one: it counts once its own code was right. */
export function PhoneChangeScreen() {
  const t = useText();
  const { mobile: old, email, hasAuthenticator } = useProtection();
  const [country, setCountry] = useState({ code: '', dialCode: '' });
  const [mobile, setMobile] = useState('');
  const { dialCode } = country;
  const isLongEnough = mobile.length >= SHORTEST;
  const isValid = isLongEnough && dialCode !== '';

  async function sendToNew() {
    if (!isLongEnough) return failure('-1', t('mine_validatorPhoneError'));
    if (!dialCode) return failure('-1', t('mine_selectPhoneAreaCode'));
    const code = { operationType: '2', countryCode: dialCode, mobile };
    return old ? sendAfterCaptcha(code) : sendToPhone(code);
  }

  const rows: CodeRow[] = [];
  if (old) {
    rows.push({
      name: OLD_NUMBER,
      type: 'mobile',
      title: t('security_oldPhoneCode'),
      account: old,
      operationType: '3',
      sendCode: () => sendAfterCaptcha({ operationType: '3' }),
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
    rows.push({ name: 'emailValidCode', ...ownCode('email', email, '15') });
  }

  async function submit(
    { [OLD_NUMBER]: oldCode = '', ...codes }: Readonly<Record<string, string>>,
    words: PageWords,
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
