/*
 * Answers requests that read or change how an account trades futures: leverage and margin mode per
 * contract, and position mode, expiry days and display mode for the whole account. Fields are
 * validated first, then a change is refused if positions or orders depend on the old value, and
 * only after that is the new value stored and pushed. A leverage change also recalculates the
 * margin of open positions, so it can fail for lack of money.
 */
import { maxDecimal, minDecimal } from '@/lib/decimal';
import { badParameter, integerField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { sumOf } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { mustMergePositions } from '../../copying/leaders/Leader';
import { contractId, maxLeverageOf } from '../../markets/futuresInfo';
import { findRequestedContract, ladderOf, marginAt, maxCoinsByLeverage } from '../contracts';
import { runAndPushChanges } from '../deviceUpdates';
import { type ContractSettings, type FuturesAccount, futuresAccountOf } from '../FuturesAccount';
import { hasValue } from '../orders/readOrder';
import type { Position } from '../positions/Position';
import { pushSetting, SettingEvent } from '../pushes';
import { availableOf } from './money';

/**
 * Returns whether there are positions or orders, in one contract or in any. Those in a contract
 * block changes of its margin mode; any at all block changes of the position mode.
 */
const hasPositionsOrOrders = (futuresAccount: FuturesAccount, contract?: Instrument) =>
  [
    ...futuresAccount.positions,
    ...futuresAccount.openOrders(),
    ...futuresAccount.waitingTriggers(),
  ].some((item) => !contract || item.contract === contract);

/**
 * Positions don't count here, unlike in `hasPositionsOrOrders`: their margin can be recalculated
 * for a new leverage. Orders that only close don't count either.
 */
const hasOpeningOrders = (futuresAccount: FuturesAccount, contract: Instrument) =>
  [...futuresAccount.openOrders(), ...futuresAccount.waitingTriggers()].some(
    (order) => order.opens && order.contract === contract,
  );

const toFlag = (value: boolean) => (value ? 1 : 0);

/**
 * The `CanSwitch` flags use the same checks as `editMarginMode`, `editLeverage` and
 * `editPageConfig`. Change them together, or the app offers a switch that is then refused. The
 * codes 1 and 2 also have to match the ones those handlers accept.
 */
export function userConfig({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const { isCross, isSeparate, leverage } = futuresAccount.settingsOf(contract);
  return {
    marginModel: isCross ? 1 : 2,
    mergeSplitFlag: isSeparate ? 2 : 1,
    marginModelCanSwitch: toFlag(!hasPositionsOrOrders(futuresAccount, contract)),
    nowLevel: leverage.long,
    sellNowLevel: leverage.short,
    minLevel: 1,
    maxLevel: maxLeverageOf(contract),
    leverCeiling: Object.fromEntries(
      [...maxCoinsByLeverage(contract)].map(([level, maxCoins]) => [
        String(level),
        maxCoins.toString(),
      ]),
    ),
    levelCanSwitch: toFlag(!hasOpeningOrders(futuresAccount, contract)),
    positionModel: futuresAccount.isOneWay ? 1 : 2,
    positionModelCanSwitch: toFlag(!hasPositionsOrOrders(futuresAccount)),
    pcSecondConfirm: 1,
    coUnit: 1,
    openContract: toFlag(futuresAccount.isOpened),
    multiplierCoin: contract.coin.name,
    transStatus: 1,
    expireTime: futuresAccount.expireDays,
    couponTag: 0,
    authLevel: 1,
    kycStatus: 1,
  };
}

/**
 * Each step begins where the previous one ends, and the first begins at 0: limits of 100 and 500
 * give the ranges 0 to 100 and 100 to 500. The result therefore depends on the order of
 * `ladderOf`.
 */
export function riskLadder(contract: Instrument) {
  const steps = ladderOf(contract);
  return {
    name: contract.symbol,
    ladderList: steps.map(({ maxValue, keepRate }, index) => ({
      level: index + 1,
      minPositionValue: steps[index - 1]?.maxValue.toNumber() ?? 0,
      maxPositionValue: maxValue.toNumber(),
      minMarginRate: keepRate.toNumber(),
    })),
    leverList: { id: contractId(contract), minLever: 1, maxLever: maxLeverageOf(contract) },
  };
}

export function feeRates({ exchange, account }: SignedInCall) {
  const { taker, maker } = futuresAccountOf(exchange, account).fees;
  return {
    openTakerFee: Number(taker),
    openMakerFee: Number(maker),
    closeTakerFee: Number(taker),
    closeMakerFee: Number(maker),
  };
}

/**
 * Settings that `changes` doesn't contain keep their current value, so leverage and margin mode
 * can be edited independently.
 */
function updateSettings(
  futuresAccount: FuturesAccount,
  contract: Instrument,
  changes: Partial<ContractSettings>,
) {
  futuresAccount.settings.set(contractId(contract), {
    ...futuresAccount.settingsOf(contract),
    ...changes,
  });
}

export function editLeverage({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const long = integerField(body, 'nowLevel');
  // The long leverage is the default for the short side.
  const short = integerField(body, 'sellLeverage', long);
  const leverage = { long, short };
  for (const level of [long, short]) {
    // Both sides are checked, limits included, before anything changes.
    if (level < 1 || level > maxLeverageOf(contract)) throw refusals.leverageNotAllowed();
  }
  if (hasOpeningOrders(futuresAccount, contract)) throw refusals.leverageLockedByOrders();
  // Without an ID this is null, which matches no position, so the request applies to the whole
  // contract.
  const positionId = hasValue(body.positionId) ? integerField(body, 'positionId') : null;
  const separatePositions = futuresAccount.positions.filter(
    ({ id, isSeparate }) => isSeparate && id === positionId,
  );
  // Separate positions each have their own leverage.
  if (separatePositions.length > 0)
    return runAndPushChanges(futuresAccount, () =>
      changePositionLeverage(futuresAccount, separatePositions, leverage),
    );
  // This comes before the setting is stored because it can refuse for lack of margin. The stored
  // leverage then still matches the positions.
  runAndPushChanges(futuresAccount, () => changeLeverage(futuresAccount, contract, leverage));
  updateSettings(futuresAccount, contract, { leverage });
  pushSetting(futuresAccount, SettingEvent.leverage, long, contract, short);
}

/**
 * Changes the positions in a contract, then tells the trade listener, which hears nothing of a
 * refused change. The setting for new orders isn't touched here; `editLeverage` stores it
 * separately.
 */
export function changeLeverage(
  futuresAccount: FuturesAccount,
  contract: Instrument,
  leverage: ContractSettings['leverage'],
) {
  const positions = futuresAccount.positions.filter((position) => position.contract === contract);
  changePositionLeverage(futuresAccount, positions, leverage);
  futuresAccount.tradeListener?.leverageChanged(contract, leverage);
}

/**
 * Changes the leverage of positions. Lower leverage needs more margin; higher leverage frees margin
 * of cross positions only.
 */
function changePositionLeverage(
  futuresAccount: FuturesAccount,
  positions: readonly Position[],
  leverage: ContractSettings['leverage'],
) {
  // Example: a position has a margin of 600. If the new leverage needs 300, a cross position drops
  // to 300 and an isolated one keeps 600. If it needs 1200, both rise to 1200.
  const marginFor = ({ contract, side, contracts, entryPrice, margin, isCross }: Position) => {
    const needed = marginAt(contract, contracts, entryPrice, leverage[side]);
    return isCross ? needed : maxDecimal(margin, needed);
  };
  // Margin that cross positions release counts against what others need: 100 more for a long and
  // 60 less for a short require only 40.
  const addedMargin = sumOf(positions, (position) => marginFor(position).minus(position.margin));
  // An empty list gives no contract, which skips the check. The first position's quote coin stands
  // for all, so callers must not mix quote coins.
  const [{ contract } = {}] = positions;
  if (contract && addedMargin.gt(availableOf(futuresAccount, contract.quote)))
    throw refusals.insufficientMargin();
  // Nothing is written until the total has passed the check, so a refusal leaves all positions as
  // they were.
  for (const position of positions) {
    position.margin = marginFor(position);
    // The bonus can't have paid more than the whole margin. If 80 of 100 came from the bonus and
    // the margin falls to 50, the bonus part becomes 50; otherwise the user's own part would be
    // negative.
    if (position.bonusMargin)
      position.bonusMargin = minDecimal(position.bonusMargin, position.margin);
    position.leverage = leverage[position.side];
  }
}

function allowedIntegerField(
  body: Record<string, unknown>,
  name: string,
  allowed: readonly number[],
): number {
  const value = integerField(body, name);
  if (!allowed.includes(value)) throw badParameter(name);
  return value;
}

/**
 * Both modes arrive in one request and are checked before either is stored. Even a request that
 * repeats the current modes is refused while the contract has positions or orders.
 */
export function editMarginMode({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const marginMode = allowedIntegerField(body, 'marginModel', [1, 2]);
  const splitMode = allowedIntegerField(body, 'mergeSplitFlag', [1, 2]);
  // Only separate positions are refused here; such an account can still switch between cross and
  // isolated margin.
  if (splitMode === 2 && mustMergePositions(exchange, account))
    throw refusals.noSeparatePositions();
  if (hasPositionsOrOrders(futuresAccount, contract)) throw refusals.modeInUse();
  updateSettings(futuresAccount, contract, {
    isCross: marginMode === 1,
    isSeparate: splitMode === 2,
  });
  pushSetting(futuresAccount, SettingEvent.marginMode, marginMode, contract);
  pushSetting(futuresAccount, SettingEvent.splitMode, splitMode, contract);
}

const EXPIRY_DAYS = [1, 7, 14, 30];

/** The request always contains all settings. Only those that differ are changed. */
export function editPageConfig({ exchange, account, body }: SignedInCall) {
  // Both fields are read before the first change, so an invalid expiry can't leave the position
  // mode already switched.
  const futuresAccount = futuresAccountOf(exchange, account);
  const positionMode = allowedIntegerField(body, 'positionModel', [1, 2]);
  const days = allowedIntegerField(body, 'expireTime', EXPIRY_DAYS);
  if ((positionMode === 1) !== futuresAccount.isOneWay) {
    // Checked only if the mode really changes. A user with open positions can therefore still edit
    // the expiry.
    if (hasPositionsOrOrders(futuresAccount)) throw refusals.modeInUse();
    futuresAccount.isOneWay = positionMode === 1;
    pushSetting(futuresAccount, SettingEvent.positionMode, positionMode);
  }
  if (days !== futuresAccount.expireDays) {
    futuresAccount.expireDays = days;
    pushSetting(futuresAccount, SettingEvent.expiry, days);
  }
}

export function editDisplayMode({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  // An invalid value throws before the assignment. Positions and orders don't block this setting.
  futuresAccount.displayMode = allowedIntegerField(body, 'positionDisplayMode', [0, 1]);
  pushSetting(futuresAccount, SettingEvent.displayMode, futuresAccount.displayMode);
}
