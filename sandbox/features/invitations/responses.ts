import { maskAccount } from '@/lib/text/maskAccount';
import type { Account } from '../../accounts';
import { inLanguage, type ServerText } from '../../http/inLanguage';
import { readPage } from '../../http/readPage';
import type { SignedInCall } from '../../http/route';
import { sumOf } from '../../ledger/sumOf';
import { profileOf } from '../session';
import { friendsOf, inviterOf, registrationTime } from './friends';
import { type Reward, RULES, rewardsOf } from './rewards';

const maskedAccount = ({ email, mobile }: Account) => maskAccount(email || (mobile?.number ?? ''));

const worthOf = (rewards: readonly Reward[]) => sumOf(rewards, ({ worth }) => worth);

export function rewardRules() {
  const [registered, inviter, levelOne, levelTwo] = RULES.amounts;
  return {
    id: 1,
    isOpen: 1,
    rankedOpen: 1,
    needAuth: 1,
    sendType: 0,
    registeredUserRewardAmount: Number(registered),
    invitationUserRewardAmount: Number(inviter),
    invitationLevelOneRewardAmount: Number(levelOne),
    invitationLevelTwoRewardAmount: Number(levelTwo),
    registeredUserRewardAmountStr: registered,
    invitationUserRewardAmountStr: inviter,
    invitationLevelOneRewardAmountStr: levelOne,
    invitationLevelTwoRewardAmountStr: levelTwo,
    rewardCoin: RULES.coin,
    depositSymbol: 'USDT',
    depositAmount: RULES.depositAmount,
    tradeSymbol: RULES.tradePair,
    tradeType: 1,
    tradeAmount: RULES.tradeAmount,
    activityDays: RULES.activityDays,
  };
}

const HEADING = { en: 'Invite friends, earn together', zh: '邀请好友 一起赚币' };

export function overview(call: SignedInCall) {
  const { exchange, account } = call;
  const { inviteCode, inviteUrl } = profileOf(exchange, account);
  const levels = friendsOf(exchange, account).map(({ level }) => level);
  const count = (level: number) =>
    String(levels.filter((friendLevel) => friendLevel === level).length);
  return {
    config: {
      id: 1,
      headingText: inLanguage(call, HEADING),
      subheadingText: '',
      posterOneImg: '',
      posterTwoImg: '',
    },
    inviteUrl,
    inviteCode,
    inviteQECode: '',
    inviteUserDirectCount: count(0),
    inviteUserSubOneCount: count(1),
    inviteUserSubTwoCount: count(2),
    inviteRewardUsdtSum: worthOf(rewardsOf(exchange, account)).toString(),
    topReferrerRewardAmount: '0',
    rankedOpen: 1,
  };
}

const requestedPage = ({ body }: SignedInCall) => readPage(body, { firstPage: 0, defaultSize: 30 });

const LEVEL_NAMES: readonly ServerText[] = [
  { en: 'Direct', zh: '直邀' },
  { en: 'Level 1', zh: '下1级' },
  { en: 'Level 2', zh: '下2级' },
];

export function friendRecords(call: SignedInCall) {
  const { exchange, account } = call;
  const friends = friendsOf(exchange, account).map(({ friend, level }) => {
    const inviter = inviterOf(exchange, friend) ?? account;
    return {
      id: Number(friend.uid),
      levelZeroRegisterUid: Number(friend.uid),
      levelZeroRegisterAccount: maskedAccount(friend),
      levelOneInvitationUid: Number(inviter.uid),
      levelOneInvitationAccount: maskedAccount(inviter),
      levelStr: inLanguage(call, LEVEL_NAMES[level] ?? { en: '', zh: '' }),
      registerTime: registrationTime(exchange, friend),
      updateEndTime: 0,
    };
  });
  friends.sort((one, other) => other.registerTime - one.registerTime);
  return { count: friends.length, invitationList: requestedPage(call).of(friends) };
}

export function rewards(call: SignedInCall) {
  const { exchange, account } = call;
  const all = rewardsOf(exchange, account).toSorted((one, other) => other.time - one.time);
  const rewardList = requestedPage(call)
    .of(all)
    .map(({ amount, coin, worth, time, friend }) => ({
      rewardUid: Number(account.uid),
      rewardAmount: Number(amount),
      conversionAmount: Number(worth),
      rewardCoin: coin,
      sendTime: time,
      userAccountNum: maskedAccount(friend),
    }));
  return { count: all.length, rewardList };
}

const MAX_RANKED = 30;

export function ranking({ exchange }: SignedInCall) {
  const ranked = exchange.accounts
    .all()
    .map((account) => ({ uid: account.uid, sum: worthOf(rewardsOf(exchange, account)) }))
    .filter(({ sum }) => sum.gt(0))
    .sort((one, other) => other.sum.cmp(one.sum))
    .slice(0, MAX_RANKED);
  return {
    list: ranked.map(({ uid, sum }) => ({
      rewardUid: uid.replace(/^(..).*(..)$/, '$1****$2'),
      totalConversionRewardAmount: sum.toString(),
      totalRewardAmount: sum.toString(),
    })),
  };
}
