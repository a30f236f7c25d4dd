import { DAY } from '@/lib/dates';
import { maskedEmail, maskedPhoneNumber } from '../../accounts';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { forSignedIn, type SignedInCall } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { profileOf } from '../session';
import { defineAccountState } from '../state';
import { avatarRoutes } from './avatars';

const MAX_NAME_LENGTH = 20;

const nicknameStateOf = defineAccountState('nickname', () => ({
  changedAt: Number.NEGATIVE_INFINITY,
  isUnderReview: false,
}));

function changeNickname({ exchange, account, body }: SignedInCall) {
  const nickname = textField(body, 'nickname').trim();
  textField(body, 'uaTime');
  if (!nickname || nickname.length > MAX_NAME_LENGTH) throw badParameter('nickname');
  const nicknameState = nicknameStateOf(exchange, account);
  if (nicknameState.isUnderReview) throw refusals.nameUnderReview();
  if (exchange.now() - nicknameState.changedAt < DAY) throw refusals.nameChangedToday();
  nicknameState.changedAt = exchange.now();
  profileOf(exchange, account).nickName = nickname;
  return null;
}

/** Whether the user's email address and phone number are masked (1) or shown in full (0). */
const showInfoOf = defineAccountState('showInfo', () => ({ value: 0 }));

function contactDetails({ exchange, account, query }: SignedInCall) {
  const setting = showInfoOf(exchange, account);
  if (query.showInfo !== undefined) {
    if (!['0', '1'].includes(query.showInfo)) throw badParameter('showInfo');
    setting.value = Number(query.showInfo);
  }
  const { email, mobile } = account;
  const isMasked = setting.value === 1;
  return {
    showInfo: setting.value,
    email: email && isMasked ? maskedEmail(email) : email,
    mobileNumber: mobile && isMasked ? maskedPhoneNumber(mobile.number) : (mobile?.number ?? null),
  };
}

export const profile: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/spot/api/user/nickname_update', changeNickname),
    forSignedIn('GET', '/customer/api/user/show/info', contactDetails),
    ...avatarRoutes,
  ],
  scenarios: [
    {
      name: 'nickname under review',
      about: 'The new nickname of every account is under review.',
      begin(exchange) {
        for (const account of exchange.accounts.all()) {
          nicknameStateOf(exchange, account).isUnderReview = true;
        }
      },
    },
  ],
};
