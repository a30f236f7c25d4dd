import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import type { InvitationRules } from '../queries';

interface RuleItem {
  readonly title: string;
  readonly lines: readonly string[];
}

const isSet = (amount: string | null) => toDecimalOrZero(amount).gt(0);
const amountText = (amount: string | null) => formatDecimal(amount, undefined, { trimZeros: true });

/** Value of `tradeType` if `tradeAmount` is in the base coin. Otherwise it is in the quote coin. */
const TRADE_TYPE_BASE_COIN = 2;

function describeConditions(rules: InvitationRules): string[] {
  const { activityDays, depositAmount, depositSymbol, tradeAmount, tradeSymbol, tradeType } = rules;
  const lines = [l10nTranslate('mine_inviteRewardConditionDesc1', { days: activityDays ?? '--' })];
  if (rules.needAuth === 1) lines.push(l10nTranslate('mine_inviteRewardConditionDesc11'));
  if (isSet(depositAmount)) {
    const deposit = { amount: amountText(depositAmount), tradeSymbolType: depositSymbol };
    lines.push(l10nTranslate('mine_inviteRewardConditionDesc12', deposit));
  }
  if (isSet(tradeAmount)) {
    const [base = '', quote = ''] = tradeSymbol.includes('/') ? tradeSymbol.split('/') : [];
    const tradeSymbolType = tradeType === TRADE_TYPE_BASE_COIN ? base : quote;
    const trade = { tradeSymbol, amount: amountText(tradeAmount), tradeSymbolType };
    lines.push(l10nTranslate('mine_inviteRewardConditionDesc13', trade));
  }
  return lines;
}

const AMOUNTS = [
  ['registeredUserRewardAmount', 'mine_inviteRewardConditionDesc21'],
  ['invitationUserRewardAmount', 'mine_inviteRewardConditionDesc22'],
  ['invitationLevelOneRewardAmount', 'mine_inviteRewardConditionDesc23'],
  ['invitationLevelTwoRewardAmount', 'mine_inviteRewardConditionDesc24'],
] as const;

/** Describes what an invited friend has to do, which rewards are paid for it, and when. */
export function describeRewardRules(rules: InvitationRules): readonly RuleItem[] {
  const time = rules.sendType === 0 ? l10nTranslate('mine_inviteRewardConditionDesc31') : 'T+1';
  return [
    { title: l10nTranslate('mine_inviteRewardCondition'), lines: describeConditions(rules) },
    {
      title: l10nTranslate('mine_inviteRewardTitle2'),
      lines: AMOUNTS.filter(([name]) => isSet(rules[name])).map(([name, text]) =>
        l10nTranslate(text, {
          amount: rules[`${name}Str`] || amountText(rules[name]),
          tradeSymbolType: rules.rewardCoin,
        }),
      ),
    },
    {
      title: l10nTranslate('mine_inviteRewardTitle3'),
      lines: [l10nTranslate('mine_inviteRewardConditionDesc3', { time })],
    },
  ];
}
