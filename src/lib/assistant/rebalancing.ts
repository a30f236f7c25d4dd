import { type Decimal, decimalSetScale } from '../decimal';
import { contractsIn, type Figure, type Given, type Side, whenKnown } from '../futures';
import { type AdvisedContract, contractPrice } from './reading';

/** The contracts of a position, of which the advice tells only the value. */
export const heldContracts = (
  value: Figure,
  currentPrice: Figure,
  contract: AdvisedContract,
): Figure =>
  whenKnown({ value, price: contractPrice(currentPrice, contract) }, ({ value, price }) =>
    decimalSetScale(value.div(price.times(contract.multiplier)), 0, 'round'),
  );

/** A position is hardly ever to the last contract what it was when the advice was written. */
const SLIGHT = 0.01;

/** Whether a position is still as large as the advice takes it to be. */
export const isAsAdvised = (now: Decimal, advised: Decimal): boolean =>
  now.minus(advised).abs().lte(advised.times(SLIGHT));

export const reducedContracts = (held: Given, part: Given): Figure =>
  whenKnown({ held, part }, ({ held, part }) => decimalSetScale(held.times(part), 0));

export const addedContracts = (coins: Figure, { multiplier }: AdvisedContract): Figure =>
  contractsIn(coins, multiplier);

type Levels = Readonly<Record<Side, number>>;

/** The other side keeps what it has at this moment. */
export const leverageAfter = (now: Levels, side: Side, target: number): Levels => ({
  ...now,
  [side]: target,
});

/** Less than one contract is nothing that could be ordered. */
export const isOrderable = (contracts: Figure): contracts is Decimal => contracts?.gte(1) ?? false;
