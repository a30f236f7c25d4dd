import { payableShare, reachedTarget } from '@/lib/copying';
import type { Decimal } from '@/lib/decimal';
import { returnOnMargin } from '@/lib/futures';
import { balanceOf, sortByProfit, unrealisedProfitOf } from '../../futures/account/money';
import { closeFuturesAccountWithoutUser } from '../../futures/FuturesAccount';
import type { Leader } from '../leaders/Leader';
import { closeNow } from '../tradeAt';
import { COPY_COIN, type Copy } from './Copy';
import { notifyFollower, notifyPositionClosed } from './followerMessages';

/**
 * Pays the pending profit share to the lead trader's spot account. Fractions of 0.000001 USDT stay
 * pending.
 */
export function payShare(copy: Copy) {
  const { leader, account } = copy;
  const amount = payableShare(copy.owedShare);
  if (!amount.gt(0)) return;
  const shared = { coin: COPY_COIN, kind: 'profit share', reference: account.uid } as const;
  leader.exchange.ledger.move(
    { ...shared, account, wallet: 'futures', amount: amount.neg(), from: 'free' },
    { ...shared, account: leader.account, wallet: 'spot', amount },
  );
  copy.paidShare = copy.paidShare.plus(amount);
}

/**
 * Transfers USDT from the follower's spot account into the copy, or back if `amount` is negative.
 */
export function transferToCopy({ leader, follower, account }: Copy, amount: Decimal) {
  const shared = {
    coin: COPY_COIN,
    kind: 'copy transfer',
    isExcludedFromProfit: true,
    reference: account.uid,
  } as const;
  const moves = [
    { ...shared, account: follower, wallet: 'spot', amount: amount.neg() },
    { ...shared, account, wallet: 'futures', amount },
  ] as const;
  // Debits the paying wallet first.
  leader.exchange.ledger.move(...(amount.gt(0) ? moves : moves.toReversed()));
}

/**
 * Closes all positions at market, pays the profit share and transfers the rest back to the
 * follower.
 */
export function endCopy(copy: Copy) {
  const { futuresAccount, leader } = copy;
  copy.positionCopies.clear();
  for (const position of sortByProfit(futuresAccount, futuresAccount.positions))
    closeNow(futuresAccount, position);
  payShare(copy);
  copy.endedAt = leader.exchange.now();
  const balance = balanceOf(futuresAccount, COPY_COIN);
  if (balance.gt(0)) transferToCopy(copy, balance.neg());
  futuresAccount.onUpdate = null;
  closeFuturesAccountWithoutUser(futuresAccount);
}

/** Ends the copy of a removed follower once its last position is closed. */
export function endWhenRemoved(copy: Copy) {
  if (!copy.isRunning || !copy.isRemoved || copy.futuresAccount.positions.length > 0) return;
  endCopy(copy);
  notifyFollower(copy, {
    en: 'the trader has ended it. Its money is in your spot account.',
    zh: '带单员已将您移除，资金已返回现货账户。',
  });
}

const TARGET_REASONS = {
  takeProfit: { en: 'its take profit', zh: '达到止盈' },
  stopLoss: { en: 'its stop loss', zh: '达到止损' },
} as const;

/**
 * Closes every position whose return at the mark price has reached the copy's take profit or stop
 * loss.
 */
export function closeAtTargets(copy: Copy) {
  const { futuresAccount, settings } = copy;
  for (const position of [...futuresAccount.positions]) {
    const profitFraction = returnOnMargin(
      unrealisedProfitOf(futuresAccount, position),
      position.margin,
    );
    const target = profitFraction && reachedTarget(profitFraction, settings.ratios);
    if (!target) continue;
    closeNow(futuresAccount, position);
    notifyPositionClosed(copy, position.contract.symbol, TARGET_REASONS[target]);
  }
}

/** Also ends all running copies of this trader. */
export function stopLeading(leader: Leader) {
  leader.isActive = false;
  for (const copy of leader.runningCopies()) {
    endCopy(copy);
    notifyFollower(copy, {
      en: 'the trader no longer leads. Its money is in your spot account.',
      zh: '带单员已停止带单，资金已返回现货账户。',
    });
  }
}
