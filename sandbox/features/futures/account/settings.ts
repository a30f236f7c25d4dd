import { maxDecimal, minDecimal } from '@/lib/decimal';
import { badParameter, integerField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { sumOf } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { mustMergePositions } from '../../copying/leaders/Leader';
import { contractId, maxLeverageOf } from '../../markets/futuresInfo';
import { findRequestedContract, ladderOf, marginAt, maxCoinsByLeverage } from '../contracts';
import { type ContractSettings, type Desk, deskOf } from '../Desk';
import { runAndPushChanges } from '../deviceUpdates';
import { isGiven } from '../orders/readOrder';
import type { Position } from '../positions/Position';
import { pushSetting, SettingEvent } from '../pushes';
import { availableOf } from './money';

/**
 * Returns whether there are positions or orders, in one contract or in any. Those in a contract
 * block changes of its margin mode; any at all block changes of the position mode.
 */
const isBusy = (desk: Desk, contract?: Instrument) =>
  [...desk.positions, ...desk.openOrders(), ...desk.waitingTriggers()].some(
    (one) => !contract || one.contract === contract,
  );

const hasOpeningOrders = (desk: Desk, contract: Instrument) =>
  [...desk.openOrders(), ...desk.waitingTriggers()].some(
    (one) => one.opens && one.contract === contract,
  );

const flag = (value: boolean) => (value ? 1 : 0);

export function userConfig({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const { isCross, isSeparate, leverage } = desk.settingsOf(contract);
  return {
    marginModel: isCross ? 1 : 2,
    mergeSplitFlag: isSeparate ? 2 : 1,
    marginModelCanSwitch: flag(!isBusy(desk, contract)),
    nowLevel: leverage.long,
    sellNowLevel: leverage.short,
    minLevel: 1,
    maxLevel: maxLeverageOf(contract),
    leverCeiling: Object.fromEntries(
      [...maxCoinsByLeverage(contract)].map(([level, most]) => [String(level), most.toString()]),
    ),
    levelCanSwitch: flag(!hasOpeningOrders(desk, contract)),
    positionModel: desk.isOneWay ? 1 : 2,
    positionModelCanSwitch: flag(!isBusy(desk)),
    pcSecondConfirm: 1,
    coUnit: 1,
    openContract: flag(desk.isOpened),
    multiplierCoin: contract.coin.name,
    transStatus: 1,
    expireTime: desk.expireDays,
    couponTag: 0,
    authLevel: 1,
    kycStatus: 1,
  };
}

export function ladder(contract: Instrument) {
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
  const { taker, maker } = deskOf(exchange, account).fees;
  return {
    openTakerFee: Number(taker),
    openMakerFee: Number(maker),
    closeTakerFee: Number(taker),
    closeMakerFee: Number(maker),
  };
}

function change(desk: Desk, contract: Instrument, changes: Partial<ContractSettings>) {
  desk.settings.set(contractId(contract), { ...desk.settingsOf(contract), ...changes });
}

export function editLeverage({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const long = integerField(body, 'nowLevel');
  const short = integerField(body, 'sellLeverage', long);
  const leverage = { long, short };
  for (const level of [long, short]) {
    if (level < 1 || level > maxLeverageOf(contract)) throw refusals.leverageNotAllowed();
  }
  if (hasOpeningOrders(desk, contract)) throw refusals.leverageHeldByOrders();
  const positionId = isGiven(body.positionId) ? integerField(body, 'positionId') : null;
  const apart = desk.positions.filter(({ id, isSeparate }) => isSeparate && id === positionId);
  // Separate positions each have their own leverage.
  if (apart.length > 0) return runAndPushChanges(desk, () => releverAll(desk, apart, leverage));
  runAndPushChanges(desk, () => relever(desk, contract, leverage));
  change(desk, contract, { leverage });
  pushSetting(desk, SettingEvent.leverage, long, contract, short);
}

export function relever(desk: Desk, contract: Instrument, leverage: ContractSettings['leverage']) {
  const positions = desk.positions.filter((one) => one.contract === contract);
  releverAll(desk, positions, leverage);
  desk.companion?.levered(contract, leverage);
}

/**
 * Changes the leverage of positions. Lower leverage needs more margin; higher leverage frees margin
 * of cross positions only.
 */
function releverAll(
  desk: Desk,
  positions: readonly Position[],
  leverage: ContractSettings['leverage'],
) {
  const neededBy = ({ contract, side, contracts, entryPrice, margin, isCross }: Position) => {
    const needed = marginAt(contract, contracts, entryPrice, leverage[side]);
    return isCross ? needed : maxDecimal(margin, needed);
  };
  const more = sumOf(positions, (position) => neededBy(position).minus(position.margin));
  const [{ contract } = {}] = positions;
  if (contract && more.gt(availableOf(desk, contract.quote))) throw refusals.insufficientMargin();
  for (const position of positions) {
    position.margin = neededBy(position);
    if (position.byBonus) position.byBonus = minDecimal(position.byBonus, position.margin);
    position.leverage = leverage[position.side];
  }
}

function oneOf(body: Record<string, unknown>, name: string, allowed: readonly number[]): number {
  const value = integerField(body, name);
  if (!allowed.includes(value)) throw badParameter(name);
  return value;
}

export function editMarginMode({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const marginMode = oneOf(body, 'marginModel', [1, 2]);
  const merging = oneOf(body, 'mergeSplitFlag', [1, 2]);
  if (merging === 2 && mustMergePositions(exchange, account)) throw refusals.noSeparatePositions();
  if (isBusy(desk, contract)) throw refusals.modeInUse();
  change(desk, contract, { isCross: marginMode === 1, isSeparate: merging === 2 });
  pushSetting(desk, SettingEvent.marginMode, marginMode, contract);
  pushSetting(desk, SettingEvent.merging, merging, contract);
}

const VALIDITIES = [1, 7, 14, 30];

/** The request always contains all settings. Only those that differ are changed. */
export function editPageConfig({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const positionMode = oneOf(body, 'positionModel', [1, 2]);
  const days = oneOf(body, 'expireTime', VALIDITIES);
  if ((positionMode === 1) !== desk.isOneWay) {
    if (isBusy(desk)) throw refusals.modeInUse();
    desk.isOneWay = positionMode === 1;
    pushSetting(desk, SettingEvent.positionMode, positionMode);
  }
  if (days !== desk.expireDays) {
    desk.expireDays = days;
    pushSetting(desk, SettingEvent.expiry, days);
  }
}

export function editDisplayMode({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  desk.displayMode = oneOf(body, 'positionDisplayMode', [0, 1]);
  pushSetting(desk, SettingEvent.displayMode, desk.displayMode);
}
