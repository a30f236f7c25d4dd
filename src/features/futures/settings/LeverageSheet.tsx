/*
 * Lets the user set the leverage of long and short positions, separately or in step. The levels on
 * display are the account's current ones overlaid with the user's edits, so nothing is sent before
 * the confirmation. Both sides use the same component, which derives its limits and figures from
 * the level it is given and reports changes upwards. The sheet alone decides whether a change
 * applies to one side or to both.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useId, useState } from 'react';
import {
  type Contract,
  changeLeverageAction,
  type FuturesUserConfig,
  positionLimitAtLeverage,
  sideOf,
  useContractLadder,
  useFuturesConfig,
  useFuturesPositions,
} from '@/data/futures/account';
import { tryParseDecimal } from '@/lib/decimal';
import { type Side, sumOf } from '@/lib/futures';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { Switch } from '@/ui-kit/Switch/Switch';
import { Tag } from '@/ui-kit/Tag/Tag';
import { applySettings, PositionTitleRow } from '@/views/futures';
import { createOrderFormatters } from '../form/createOrderFormatters';
import { LeverageInput } from './LeverageInput';

type Levels = Readonly<Record<Side, number>>;

interface LeverageSheetProps {
  readonly contract: Contract;
  /** Settings at the time when the sheet was opened. */
  readonly config: FuturesUserConfig;
  /**
   * Called after the settings were applied, or at once when there is nothing to change.
   */
  readonly onDone: () => void;
}

export function LeverageSheet({ contract, config: initialConfig, onDone }: LeverageSheetProps) {
  const t = useText();
  const client = useQueryClient();
  const switchId = useId();
  // Follows changes from other devices, except for what the user has changed here.
  const config = useFuturesConfig(contract).data ?? initialConfig;
  const { nowLevel, sellNowLevel } = config;
  const [edited, setEdited] = useState<Partial<Levels>>({});
  // Edits come last and override the account's levels. With 10 and 20 in the account and an edit
  // of the short side to 15, the sheet shows 10 and 15. If the long level then becomes 12
  // elsewhere, it shows 12 and 15.
  const levels = { long: nowLevel, short: sellNowLevel, ...edited };
  // Starts switched on if both sides are equal at that moment. Later updates of the configuration
  // do not move the switch.
  const [isSynced, setSynced] = useState(nowLevel === sellNowLevel);
  const { isBusy, run } = useBusy();

  // While synced, a change on either side replaces both edits. Otherwise the edit of the other
  // side is kept.
  const change = (side: Side, level: number) =>
    setEdited(isSynced ? { long: level, short: level } : { ...edited, [side]: level });
  const changeSync = (next: boolean) => {
    setSynced(next);
    // Switching on aligns the short side with the long one: 12 and 15 become 12 and 12. Switching
    // off changes no level.
    if (next) setEdited({ long: levels.long, short: levels.long });
  };
  async function confirm() {
    // Compares with the latest configuration, so levels that another device has already set need
    // no request.
    if (levels.long === nowLevel && levels.short === sellNowLevel) return onDone();
    const { symbol } = contract;
    const action = changeLeverageAction(contract, levels.long, levels.short);
    // If the settings are not applied, the sheet stays open with the edits intact, ready for
    // another attempt.
    if (await applySettings(client, action, { symbol })) onDone();
  }

  return (
    <div className="space-y-5 pt-1">
      <div className="flex flex-wrap items-center gap-1">
        <PositionTitleRow
          symbol={contract.symbol}
          marginMode={config.marginModel}
          splitMode={config.mergeSplitFlag}
        />
        <Tag tone="rise">{`${t('trade_long')} ${nowLevel}X`}</Tag>
        <Tag tone="fall">{`${t('trade_short')} ${sellNowLevel}X`}</Tag>
      </div>
      <SideLeverage
        side="long"
        level={levels.long}
        onChange={(level) => change('long', level)}
        contract={contract}
        config={config}
      />
      <SideLeverage
        side="short"
        level={levels.short}
        onChange={(level) => change('short', level)}
        contract={contract}
        config={config}
      />
      <label htmlFor={switchId} className="flex items-center justify-between text-14">
        {t('trade_leverageLongShortSync')}
        <Switch checked={isSynced} onChange={changeSync} label={t('trade_leverageLongShortSync')} />
      </label>
      <SheetFooter>
        <Button label={t('trade_confirm')} loading={isBusy} onClick={() => run(confirm)} />
      </SheetFooter>
    </div>
  );
}

const SIDES = {
  long: {
    title: 'trade_leverageLongPosition',
    maxOpen: 'trade_leverageLongMaxOpen',
    margin: 'trade_leverageLongOpenMargin',
    className: 'text-rise',
  },
  short: {
    title: 'trade_leverageShortPosition',
    maxOpen: 'trade_leverageShortMaxOpen',
    margin: 'trade_leverageShortOpenMargin',
    className: 'text-fall',
  },
} as const;

interface SideLeverageProps extends Omit<LeverageSheetProps, 'onDone'> {
  readonly side: Side;
  readonly level: number;
  readonly onChange: (level: number) => void;
}

/**
 * Shows one side's input and two figures that follow the chosen level as it moves, before anything
 * is confirmed.
 */
function SideLeverage({ side, level, onChange, contract, config }: SideLeverageProps) {
  const t = useText();
  const labels = SIDES[side];
  const bounds = useContractLadder(contract)?.leverList;
  // The narrower of the account's and the contract's limits applies. With 1 to 125 from the
  // account and 5 to 50 from the ladder, the range is 5 to 50. Until the ladder has loaded, the
  // account's limits hold alone.
  const minLevel = Math.max(config.minLevel, bounds?.minLever ?? 0);
  // `||` treats a maximum of 0 like a missing one. With `??`, a 0 would pull the upper limit down
  // to 0.
  const maxLevel = Math.min(config.maxLevel, bounds?.maxLever || config.maxLevel);
  const format = createOrderFormatters(contract, t);
  // Stays undefined while the positions are unknown, and the margin is then formatted as null. An
  // empty list is different: it is known and is summed.
  const positions = useFuturesPositions()?.filter(
    (position) =>
      position.symbol === contract.symbol &&
      sideOf(position) === side &&
      position.leverageLevel === level,
  );
  // Margin of the positions that have this leverage.
  const margin = positions && sumOf(positions, (position) => tryParseDecimal(position.openAmount));
  return (
    <section className="space-y-3">
      <h3 className={`font-semibold text-14 ${labels.className}`}>{t(labels.title)}</h3>
      <LeverageInput
        label={t(labels.title)}
        value={level}
        onChange={onChange}
        min={minLevel}
        max={maxLevel}
        side={side}
      />
      <div>
        <LabelledValue
          size="small"
          label={t(labels.maxOpen)}
          value={format.coins(positionLimitAtLeverage(config, side, level))}
        />
        <LabelledValue size="small" label={t(labels.margin)} value={format.money(margin ?? null)} />
      </div>
    </section>
  );
}
