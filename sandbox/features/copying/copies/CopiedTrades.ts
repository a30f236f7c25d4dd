/*
 * Mirrors a lead trader's futures fills into the running copies. An order must first pass through
 * orderBegins, which stores the equities of both sides; each opening fill then reads them to size
 * the copied trade, and an order without stored equities is not copied. Between fills, a copy's
 * part for the leader's position carries the copied position's id and the fractions of contracts
 * not yet traded. Closing fills use that part and need no equities.
 */
import { type Equities, portionToClose, portionToOpen } from '@/lib/copying';
import { Decimal, minDecimal } from '@/lib/decimal';
import { Refusal } from '../../../http/route';
import { ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { availableOf } from '../../futures/account/money';
import { relever } from '../../futures/account/settings';
import { leftOf } from '../../futures/bonus/Bonus';
import { activeBonusOf } from '../../futures/bonus/bonusMoney';
import { marginAt } from '../../futures/contracts';
import type { Companion, ContractSettings, Desk, TradedPart } from '../../futures/Desk';
import { type FuturesOrder, OrderKind } from '../../futures/orders/FuturesOrder';
import type { OrderEntry } from '../../futures/orders/newOrder';
import type { Position } from '../../futures/positions/Position';
import type { Leader } from '../leaders/Leader';
import { closeAt, tradeAt } from '../tradeAt';
import { COIN, type Copy, equityOf, type Part } from './Copy';
import { endWhenRemoved } from './ending';

const ONE_CONTRACT = new Decimal(1);

/** Does in each copy what the lead trader does, at the price that he has got. */
export class CopiedTrades implements Companion {
  /**
   * Keyed weakly by order, so an entry can disappear together with its order and needs no cleanup.
   */
  private readonly equities = new WeakMap<FuturesOrder, ReadonlyMap<Copy, Equities>>();

  constructor(private readonly leader: Leader) {}

  orderBegins(order: FuturesOrder) {
    const copies = this.leader.runningCopies();
    if (copies.length === 0 || order.contract.quote !== COIN) return;
    // Measured once before any fill, because fills change margin, fees and profit on both sides.
    // All fills of one order are therefore sized by the same ratio.
    const leader = equityOf(this.leader.desk).plus(bonusBehind(this.leader.desk, order));
    this.equities.set(
      order,
      new Map(copies.map((copy) => [copy, { leader, copy: equityOf(copy.desk) }])),
    );
  }

  opened(position: Position, trade: TradedPart) {
    const equities = this.equities.get(trade.order);
    if (!equities) return;
    // True when this fill is all that the position holds and nothing has been closed. A fill of 30
    // after one of 20 leaves 50, which isn't 30, so the copies don't begin again.
    const isNew = position.contracts.eq(trade.contracts) && position.closedContracts.isZero();
    if (isNew) this.begin(position);
    for (const copy of this.leader.runningCopies()) {
      const part = copy.parts.get(position);
      const shared = equities.get(copy);
      // Skips copies that don't follow this position, that weren't running when the order began,
      // that may open nothing more, or whose own position has ended. The last check keeps a later
      // fill from reopening what the follower has closed.
      if (!part || !shared || copy.isRemoved || hasEnded(copy, part)) continue;
      const { contracts, rest } = portionToOpen(trade.contracts, shared, part.toOpen);
      // Keeps the fraction for the next fill. Contracts that the copy can't afford are not added
      // to it.
      part.toOpen = rest;
      open(copy, part, trade, contracts);
    }
  }

  /** Whoever isn't there at its beginning waits for the next position. */
  private begin(position: Position) {
    const { symbol } = position.contract;
    const { leadsOrders, pairs, profitShare } = this.leader;
    if (!leadsOrders || !pairs.includes(symbol)) return;
    for (const copy of this.leader.runningCopies()) {
      if (copy.isRemoved || !copy.settings.pairs.includes(symbol)) continue;
      // Fixes the profit share for the life of this position, whatever the leader sets later.
      copy.parts.set(position, { profitShare, positionId: null, toOpen: ZERO, toClose: ZERO });
    }
  }

  closed(position: Position, { contracts, price, held }: TradedPart & { held: Decimal }) {
    for (const copy of this.leader.runningCopies()) {
      const part = copy.parts.get(position);
      if (!part) continue;
      const left = held.minus(contracts);
      // Shrinks the unopened fraction in step with the leader's position: with 0.6 outstanding,
      // closing 50 of 200 leaves 0.6 × 150 / 200 = 0.45.
      part.toOpen = part.toOpen.times(left).div(held);
      const own = copy.desk.positions.find(({ id }) => id === part.positionId);
      // There is no own position before the first whole contract is opened, or after it has ended
      // early.
      if (own) {
        const portion = portionToClose(
          own.contracts,
          { closed: contracts, before: held },
          part.toClose,
        );
        part.toClose = portion.rest;
        closeAt(copy.desk, own, price, portion.contracts);
      }
      // Comes after the closing above, which still needs the part. Ending a removed copy comes
      // last, when its position may be gone.
      if (left.isZero()) copy.parts.delete(position);
      endWhenRemoved(copy);
    }
  }

  levered(contract: Instrument, leverage: ContractSettings['leverage']) {
    for (const { desk } of this.leader.runningCopies()) {
      // Catches refusals copy by copy, so one that is refused doesn't keep the others from
      // changing.
      try {
        relever(desk, contract, leverage);
      } catch (error) {
        // The copy keeps its leverage where it can't pay for another one.
        if (!(error instanceof Refusal)) throw error;
      }
    }
  }
}

/** The whole of the bonus that helps to pay for an order: his own money alone didn't dare it. */
function bonusBehind(desk: Desk, { bonusShare }: FuturesOrder): Decimal {
  const bonus = bonusShare && activeBonusOf(desk);
  return bonus ? leftOf(bonus) : ZERO;
}

/** By its own targets, its user or a liquidation. */
const hasEnded = ({ desk }: Copy, { positionId }: Part) =>
  positionId !== null && !desk.positions.some(({ id }) => id === positionId);

function open(copy: Copy, part: Part, { order, price }: TradedPart, wanted: Decimal) {
  const { desk } = copy;
  const { contract, leverage, isCross, buys } = order;
  // The number of whole contracts that the available money covers. With 10 available and 0.3 of
  // margin for each contract, 33.3 becomes 33, so a wish for 40 is cut to 33.
  const affordable = availableOf(desk, COIN)
    .div(marginAt(contract, ONE_CONTRACT, price, leverage))
    .toDecimalPlaces(0);
  const contracts = minDecimal(wanted, affordable);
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
    // Also where the lead trader has two on one side, the copy tells them apart.
    isSeparate: true,
    positionId: part.positionId,
  };
  const opening = tradeAt(desk, entry, contracts, price);
  // Remembered so that the next fill adds to this position instead of opening another. The share
  // is stored by position id as well, because the part is deleted once the leader has closed.
  part.positionId = opening.positionId;
  if (opening.positionId) copy.shares.set(opening.positionId, part.profitShare);
}
