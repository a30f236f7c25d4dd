import { type Equities, portionToClose, portionToOpen } from '@/lib/copying';
import { Decimal, minDecimal } from '@/lib/decimal';
import { Refusal } from '../../../http/route';
import { ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { availableOf } from '../../futures/account/money';
import { changeLeverage } from '../../futures/account/settings';
import { unusedAmountOf } from '../../futures/bonus/Bonus';
import { activeBonusOf } from '../../futures/bonus/bonusMoney';
import { marginAt } from '../../futures/contracts';
import type {
  ContractSettings,
  FuturesAccount,
  TradedPart,
  TradeListener,
} from '../../futures/FuturesAccount';
import type { OrderEntry } from '../../futures/orders/addOrder';
import { type FuturesOrder, OrderKind } from '../../futures/orders/FuturesOrder';
import type { Position } from '../../futures/positions/Position';
import type { Leader } from '../leaders/Leader';
import { closeAt, tradeAt } from '../tradeAt';
import { COPY_COIN, type Copy, type PositionCopy, usdtEquityOf } from './Copy';
import { endWhenRemoved } from './endCopy';

const ONE_CONTRACT = new Decimal(1);

/** Repeats the lead trader's futures trades in every running copy, at the lead trader's price. */
export class TradeCopier implements TradeListener {
  /**
   * Equities right before the lead trader's order was filled. They determine the copied size of all
   * its fills.
   */
  private readonly equities = new WeakMap<FuturesOrder, ReadonlyMap<Copy, Equities>>();

  constructor(private readonly leader: Leader) {}

  orderBegins(order: FuturesOrder) {
    const copies = this.leader.runningCopies();
    if (copies.length === 0 || order.contract.quote !== COPY_COIN) return;
    const leaderEquity = usdtEquityOf(this.leader.futuresAccount).plus(
      unusedBonusOf(this.leader.futuresAccount, order),
    );
    this.equities.set(
      order,
      new Map(
        copies.map((copy) => [
          copy,
          { leader: leaderEquity, copy: usdtEquityOf(copy.futuresAccount) },
        ]),
      ),
    );
  }

  opened(position: Position, trade: TradedPart) {
    const equities = this.equities.get(trade.order);
    if (!equities) return;
    const isNew = position.contracts.eq(trade.contracts) && position.closedContracts.isZero();
    if (isNew) this.followPosition(position);
    for (const copy of this.leader.runningCopies()) {
      const positionCopy = copy.positionCopies.get(position);
      const copyEquities = equities.get(copy);
      if (!positionCopy || !copyEquities || copy.isRemoved || isPositionClosed(copy, positionCopy))
        continue;
      const { contracts, rest } = portionToOpen(trade.contracts, copyEquities, positionCopy.toOpen);
      positionCopy.toOpen = rest;
      openCopiedPosition(copy, positionCopy, trade, contracts);
    }
  }

  /**
   * Lets the running copies follow a new position. Copies that start later wait for the next one.
   */
  private followPosition(position: Position) {
    const { symbol } = position.contract;
    const { allowsCopying, pairs, profitShare } = this.leader;
    if (!allowsCopying || !pairs.includes(symbol)) return;
    for (const copy of this.leader.runningCopies()) {
      if (copy.isRemoved || !copy.settings.pairs.includes(symbol)) continue;
      copy.positionCopies.set(position, {
        profitShare,
        positionId: null,
        toOpen: ZERO,
        toClose: ZERO,
      });
    }
  }

  closed(
    position: Position,
    { contracts, price, contractsBefore }: TradedPart & { contractsBefore: Decimal },
  ) {
    for (const copy of this.leader.runningCopies()) {
      const positionCopy = copy.positionCopies.get(position);
      if (!positionCopy) continue;
      const remaining = contractsBefore.minus(contracts);
      positionCopy.toOpen = positionCopy.toOpen.times(remaining).div(contractsBefore);
      const ownPosition = copy.futuresAccount.positions.find(
        ({ id }) => id === positionCopy.positionId,
      );
      if (ownPosition) {
        const portion = portionToClose(
          ownPosition.contracts,
          { closed: contracts, before: contractsBefore },
          positionCopy.toClose,
        );
        positionCopy.toClose = portion.rest;
        closeAt(copy.futuresAccount, ownPosition, price, portion.contracts);
      }
      if (remaining.isZero()) copy.positionCopies.delete(position);
      endWhenRemoved(copy);
    }
  }

  leverageChanged(contract: Instrument, leverage: ContractSettings['leverage']) {
    for (const { futuresAccount } of this.leader.runningCopies()) {
      try {
        changeLeverage(futuresAccount, contract, leverage);
      } catch (error) {
        // A copy that can't pay the margin for the new leverage keeps its old leverage.
        if (!(error instanceof Refusal)) throw error;
      }
    }
  }
}

/**
 * Returns what is left of the bonus if the order uses one. The bonus counts as equity of the lead
 * trader; otherwise the copies would open positions that are too large.
 */
function unusedBonusOf(futuresAccount: FuturesAccount, { bonusShare }: FuturesOrder): Decimal {
  const bonus = bonusShare && activeBonusOf(futuresAccount);
  return bonus ? unusedAmountOf(bonus) : ZERO;
}

/**
 * Returns whether the copy's own position is already closed: by its take profit or stop loss, by
 * the follower or by a liquidation.
 */
const isPositionClosed = ({ futuresAccount }: Copy, { positionId }: PositionCopy) =>
  positionId !== null && !futuresAccount.positions.some(({ id }) => id === positionId);

function openCopiedPosition(
  copy: Copy,
  positionCopy: PositionCopy,
  { order, price }: TradedPart,
  requestedContracts: Decimal,
) {
  const { futuresAccount } = copy;
  const { contract, leverage, isCross, buys } = order;
  const affordable = availableOf(futuresAccount, COPY_COIN)
    .div(marginAt(contract, ONE_CONTRACT, price, leverage))
    .toDecimalPlaces(0);
  const contracts = minDecimal(requestedContracts, affordable);
  if (contracts.lt(1)) return;
  const entry: OrderEntry = {
    contract,
    leverage,
    isCross,
    buys,
    price,
    volume: contracts,
    opens: true,
    kind: OrderKind.market,
    targets: null,
    // The lead trader may hold two positions on the same side, such as one paid by a bonus. The
    // copy keeps them apart, too.
    isSeparate: true,
    positionId: positionCopy.positionId,
  };
  const openingOrder = tradeAt(futuresAccount, entry, contracts, price);
  positionCopy.positionId = openingOrder.positionId;
  if (openingOrder.positionId)
    copy.profitSharePercents.set(openingOrder.positionId, positionCopy.profitShare);
}
