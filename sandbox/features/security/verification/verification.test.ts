import { expect, it } from 'vitest';
import { Exchange } from '../../../Exchange';
import type { SignedInCall } from '../../../http/route';
import { accountFromOptions } from '../../../scenarios/accountFromOptions';
import { authenticatorCode, bindAuthenticator } from '../../auth/authenticator';
import { profileOf } from '../../session';
import { checkVerification } from '.';

const SECRET = 'JBSWY3DPEHPK3PXP';

it('requires the SMS code of an account without other factors, even if its phone check is off', () => {
  const exchange = new Exchange();
  const mobile = { countryCode: '+86', number: '13800138000' };
  const account = { uid: '7', email: '', mobile, nickName: 'Phone', features: new Map() };
  exchange.accounts.add(account, 'Secret2026');
  profileOf(exchange, account).isOpenMobileCheck = 0;
  const send = (body: object) =>
    checkVerification({ exchange, account, body } as SignedInCall, { email: '10', mobile: '10' });
  expect(() => send({})).toThrow('smsCode');
  exchange.codes.send('+86 13800138000', '10');
  expect(() => send({ smsCode: exchange.codes.validCodes()[0]?.code })).not.toThrow();
});

it('requires a correct code for every factor, and uses the codes up only if all are correct', () => {
  const exchange = new Exchange();
  const account = accountFromOptions(exchange, {});
  bindAuthenticator(exchange, account, SECRET);
  exchange.codes.send(account.email, '10');
  const emailCode = exchange.codes.validCodes()[0]?.code ?? '';
  const googleCode = authenticatorCode(SECRET, exchange.now());
  const send = (body: object) =>
    checkVerification({ exchange, account, body } as SignedInCall, { email: '10', mobile: '10' });

  expect(() => send({ emailCode })).toThrow('Wrong authenticator code');
  expect(() => send({ googleCode })).toThrow('emailCode');
  expect(() => send({ validateType: 2, token: 'made up' })).toThrow();
  expect(() => send({ emailCode, googleCode })).not.toThrow();
  expect(() => send({ emailCode, googleCode })).toThrow('has been used');
});
