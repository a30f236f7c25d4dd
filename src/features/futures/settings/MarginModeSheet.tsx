import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  type Contract,
  type FuturesUserConfig,
  type MarginMode,
  type PositionSplitMode,
  useFuturesConfig,
} from '@/data/futures/account';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { applyMarginMode } from '@/views/futures';

interface TradeModes {
  readonly marginMode: MarginMode;
  readonly splitMode: PositionSplitMode;
}

interface MarginModeSheetProps {
  readonly contract: Contract;
  /** Settings at the time when the sheet was opened. */
  readonly config: FuturesUserConfig;
  readonly onDone: () => void;
}

const MARGIN_MODES = [
  { value: 'cross', text: 'trade_cross', description: 'trade_crossMarginDesc' },
  { value: 'isolated', text: 'trade_isolated', description: 'trade_isolatedMarginDesc' },
] as const;

const SPLIT_MODES = [
  { value: 'merged', text: 'trade_mergePosition', description: 'trade_mergePositionDesc' },
  { value: 'separate', text: 'trade_splitPosition', description: 'trade_splitPositionDesc' },
] as const;

export function MarginModeSheet({ contract, config, onDone }: MarginModeSheetProps) {
  const t = useText();
  const client = useQueryClient();
  // Follows changes from other devices, except for what the user has changed here.
  const { marginModel, mergeSplitFlag } = useFuturesConfig(contract).data ?? config;
  const [edited, setEdited] = useState<Partial<TradeModes>>({});
  const { marginMode, splitMode } = {
    marginMode: marginModel,
    splitMode: mergeSplitFlag,
    ...edited,
  };
  const { isBusy, run } = useBusy();

  async function change() {
    if (marginMode === marginModel && splitMode === mergeSplitFlag) return onDone();
    if (await applyMarginMode(client, contract, marginMode, splitMode)) onDone();
  }

  return (
    <div className="space-y-6 pt-1">
      <Modes
        title={t('trade_marginMode')}
        modes={MARGIN_MODES}
        selected={marginMode}
        onChoose={(next) => setEdited({ ...edited, marginMode: next })}
      />
      <Modes
        title={t('trade_positionMode')}
        modes={SPLIT_MODES}
        selected={splitMode}
        onChoose={(next) => setEdited({ ...edited, splitMode: next })}
      />
      <SheetFooter>
        <Button label={t('trade_confirm')} loading={isBusy} onClick={() => run(change)} />
      </SheetFooter>
    </div>
  );
}

interface ModesProps<Value> {
  readonly title: string;
  readonly modes: readonly {
    readonly value: Value;
    readonly text: string;
    readonly description: string;
  }[];
  readonly selected: Value;
  readonly onChoose: (value: Value) => void;
}

function Modes<Value extends string>({ title, modes, selected, onChoose }: ModesProps<Value>) {
  const t = useText();
  return (
    <section className="space-y-3">
      <h3 className="font-semibold text-14">{title}</h3>
      <dl className="space-y-2 text-12 text-secondary">
        {modes.map(({ value, text, description }) => (
          <div key={value}>
            <dt className="inline font-semibold text-primary">{t(text)} </dt>
            <dd className="inline">{t(description)}</dd>
          </div>
        ))}
      </dl>
      <div className="flex gap-2">
        {modes.map(({ value, text }) => (
          <ChoiceButton
            key={value}
            selected={value === selected}
            onClick={() => onChoose(value)}
            className="min-h-11 flex-1 rounded-xl border px-2 py-2 text-14"
          >
            {t(text)}
          </ChoiceButton>
        ))}
      </div>
    </section>
  );
}
