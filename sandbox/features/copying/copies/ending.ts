import { payableShare, reachedTarget } from '@/lib/copying';
import type { Decimal } from '@/lib/decimal';
import { returnOnMargin } from '@/lib/futures';
import { balanceOf, gainsFirst, profitOf } from '../../futures/account/money';
import { closeUnattended } from '../../futures/Desk';
import type { Leader } from '../leaders/Leader';
import { closeNow } from '../tradeAt';
import { COIN, type Copy } from './Copy';
import { tellClosed, tellFollower } from './telling';

/** What is pending for the lead trader goes to his spot account, but for what is too small. */
export function payShare(copy: Copy) {
  const { leader, account } = copy;
  const amount = payableShare(copy.owedShare);
  if (!amount.gt(0)) return;
  const shared = { coin: COIN, kind: 'profit share', reference: account.uid } as const;
  leader.exchange.ledger.move(
    { ...shared, account, wallet: 'futures', amount: amount.neg(), from: 'free' },
    { ...shared, account: leader.account, wallet: 'spot', amount },
  );
  copy.paidShare = copy.paidShare.plus(amount);
}

/** Moves money of the user into a copy, or with a minus sign back. */
export function payIn({ leader, follower, account }: Copy, amount: Decimal) {
  const shared = {
    coin: COIN,
    kind: 'copy transfer',
    isPayment: true,
    reference: account.uid,
  } as const;
  const sides = [
    { ...shared, account: follower, wallet: 'spot', amount: amount.neg() },
    { ...shared, account, wallet: 'futures', amount },
  ] as const;
  leader.exchange.ledger.move(...(amount.gt(0) ? sides : sides.toReversed()));
}

/** Closes what is open at market, pays the share and gives the rest back. */
export function endCopy(copy: Copy) {
  const { desk, leader } = copy;
  copy.parts.clear();
  for (const position of gainsFirst(desk, desk.positions)) closeNow(desk, position);
  payShare(copy);
  copy.endedAt = leader.exchange.now();
  const left = balanceOf(desk, COIN);
  if (left.gt(0)) payIn(copy, left.neg());
  desk.watch = null;
  closeUnattended(desk);
}

/** Whom the lead trader has removed keeps what is open until he closes it. */
export function endWhenRemoved(copy: Copy) {
  if (!copy.isRunning || !copy.isRemoved || copy.desk.positions.length > 0) return;
  endCopy(copy);
  tellFollower(copy, {
    en: 'the trader has ended it. Its money is in your spot account.',
    zh: '带单员已将您移除，资金已返回现货账户。',
  });
}

const TARGETS = {
  takeProfit: { en: 'its take profit', zh: '达到止盈' },
  stopLoss: { en: 'its stop loss', zh: '达到止损' },
} as const;

/** Take profit and stop loss hold for each position, at the mark price. */
export function checkTargets(copy: Copy) {
  const { desk, settings } = copy;
  for (const position of [...desk.positions]) {
    const share = returnOnMargin(profitOf(desk, position), position.margin);
    const target = share && reachedTarget(share, settings.ratios);
    if (!target) continue;
    closeNow(desk, position);
    tellClosed(copy, position.contract.symbol, TARGETS[target]);
  }
}

/** Nobody copies a trader who no longer leads. */
export function stopLeading(leader: Leader) {
  leader.isActive = false;
  for (const copy of leader.runningCopies()) {
    endCopy(copy);
    tellFollower(copy, {
      en: 'the trader no longer leads. Its money is in your spot account.',
      zh: '带单员已停止带单，资金已返回现货账户。',
    });
  }
}
