import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { type Call, post, type Route } from '../../http/route';
import { accountAt, contactFields } from './contact';
import {
  accountOf,
  isLinked,
  link,
  type OutsideIdentity,
  readGoogleToken,
  readTelegramUser,
  serviceField,
} from './outsideIdentity';
import { finishRegistration } from './registration';
import { takeSignInCode } from './signIn';

/** Signs a known person in; for others the token stands until they have chosen an account. */
function answer({ exchange }: Call, identity: OutsideIdentity) {
  const account = accountOf(exchange, identity);
  if (account) return { bind: '1', token: exchange.accounts.signIn(account.uid) };
  const contact = { email: identity.email, mobile: null };
  const pendingToken = exchange.flows.begin({
    kind: 'outsideAccount',
    uid: null,
    contact,
    details: identity,
  });
  return { bind: '0', pendingToken, email: identity.email };
}

const pendingIdentity = ({ exchange, body }: Call) =>
  exchange.flows.need(textField(body, 'pendingToken'), 'outsideAccount').details as OutsideIdentity;

/** The account that somebody wants to link, if it can be. */
function accountToLink(call: Call) {
  const identity = pendingIdentity(call);
  const contact = contactFields(call.body);
  if (textField(call.body, 'bindType') !== (contact.email ? '0' : '1')) {
    throw badParameter('bindType');
  }
  const account = accountAt(call.exchange, contact);
  if (!account) {
    throw refusals.notRegistered();
  }
  if (isLinked(call.exchange, account, identity.service)) {
    throw refusals.linkedAlready();
  }
  return { identity, contact, account };
}

function bind(call: Call) {
  const { exchange, body } = call;
  const { identity, contact, account } = accountToLink(call);
  if (serviceField(body) !== identity.service) throw badParameter('loginType');
  takeSignInCode(exchange, contact, textField(body, contact.email ? 'emailCode' : 'smsCode'));
  return signInAs(call, identity, account.uid);
}

function register(call: Call) {
  const { exchange, body } = call;
  const identity = pendingIdentity(call);
  if (serviceField(body) !== identity.service) throw badParameter('loginType');
  const uid = finishRegistration(exchange, textField(body, 'token'), textField(body, 'emailCode'));
  return signInAs(call, identity, uid);
}

function signInAs({ exchange, body }: Call, identity: OutsideIdentity, uid: string) {
  const account = exchange.accounts.find(uid);
  if (account) link(exchange, account, identity);
  exchange.flows.end(textField(body, 'pendingToken'));
  return { token: exchange.accounts.signIn(uid) };
}

export const outsideAccountRoutes: readonly Route[] = [
  post('/spot/api/user/third/telegram/getBotId', () => ({ bot_id: '7000000001' })),
  post('/customer/api/user/third/v2/telegram/auth', (call) =>
    answer(call, readTelegramUser(call.body)),
  ),
  post('/customer/api/user/third/v2/google/auth', (call) =>
    answer(call, readGoogleToken(call.body, call.exchange.now())),
  ),
  post('/spot/api/user/third/bindCheck', (call) => Boolean(accountToLink(call))),
  post('/spot/api/user/third/bind', bind),
  post('/spot/api/user/third/reg_confirm', register),
];
