import { useState } from 'react';
import { anything } from '@/lib/read';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Carousel } from '@/ui-kit/Carousel/Carousel';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { sendAndTell } from '@/views/sending';
import { RiskModeCard } from './RiskModeCard';
import { findRiskPreference } from './riskPreference.lookUp';
import { ownUid, type RiskMode, type RiskPreference, SAVE_PATH } from './riskQueries';
import { firstRisk, limitsOf, modeInUse, rangeOf, riskOf, riskText } from './riskRange';

interface RiskFormProps {
  /** One at least. */
  readonly modes: readonly RiskMode[];
  readonly saved: RiskPreference;
  readonly onSaved: () => void;
}

/** A mode, and how much of the account one trade may lose within it. */
export function RiskForm({ modes, saved, onSaved }: RiskFormProps) {
  const t = useText();
  // They go by their places: several can have the same number, or none.
  const inUse = modeInUse(modes, saved);
  const [chosen, choose] = useState(inUse);
  /** By place: what was set stays while another one is looked at. */
  const [risks, setRisks] = useState<Readonly<Record<number, number>>>({});
  const { isBusy, run } = useBusy();
  const mode = modes[chosen];
  if (!mode) return null;
  const { low, high } = rangeOf(mode);
  const risk = risks[chosen] ?? firstRisk(mode, saved);

  async function save(mode: RiskMode) {
    const { riskMode } = mode;
    const singleRisk = riskOf(risk).toNumber();
    const outcome = await sendAndTell(
      {
        key: 'riskPreference',
        path: SAVE_PATH,
        body: { uid: ownUid(), riskMode, singleRisk, ...limitsOf(mode, saved) },
        read: anything,
        find: findRiskPreference({ riskMode, singleRisk }),
      },
      { placed: t('ai_riskPreferenceSaved') },
    );
    // A refusal leaves everything as it was chosen, for another try.
    if (outcome?.kind === 'placed') onSaved();
  }

  return (
    <div className="space-y-6">
      <div className="-mx-4">
        <Carousel
          label={t('ai_riskModes')}
          share={0.845}
          shown={String(chosen)}
          onChange={(key) => choose(Number(key))}
          slides={modes.map((one, place) => (
            <RiskModeCard
              // biome-ignore lint/suspicious/noArrayIndexKey: the list stays as it came
              key={place}
              mode={one}
              leverageLimit={limitsOf(one, saved).leverageLimit}
              isInUse={place === inUse}
              isChosen={one === mode}
            />
          ))}
        />
      </div>
      <section className="space-y-3">
        <div className="flex justify-between gap-3 font-semibold text-14">
          <h3>{t('ai_aiSettingsSliderLabel')}</h3>
          <span className="text-rise tabular-nums">{riskText(riskOf(risk))}</span>
        </div>
        <PercentStepSlider
          key={chosen}
          label={t('ai_aiSettingsSliderLabel')}
          value={risk}
          onChange={(next) => setRisks({ ...risks, [chosen]: next })}
          min={low}
          max={high}
          format={(steps) => riskText(riskOf(steps))}
        />
        <div className="flex justify-between text-12 text-secondary tabular-nums">
          <span>{riskText(riskOf(low))}</span>
          <span>{riskText(riskOf(high))}</span>
        </div>
      </section>
      <SheetFooter>
        <Button
          label={t('ai_aiSettingsSaveButton')}
          loading={isBusy}
          onClick={() => void run(() => save(mode))}
        />
      </SheetFooter>
    </div>
  );
}
