import { useState } from 'react';
import { anything } from '@/lib/read';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Carousel } from '@/ui-kit/Carousel/Carousel';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { sendAndShowOutcome } from '@/views/sending';
import { RiskModeCard } from './RiskModeCard';
import { riskPreferenceLookUp } from './riskPreference.lookUp';
import {
  ownUid,
  type RiskMode,
  type RiskPreference,
  SAVE_RISK_PREFERENCE_PATH,
} from './riskQueries';
import {
  initialRiskSteps,
  limitsOf,
  riskAtSliderStep,
  riskText,
  selectedModeIndex,
  sliderRangeOf,
} from './riskRange';

interface RiskFormProps {
  /** Contains at least one mode. */
  readonly modes: readonly RiskMode[];
  readonly saved: RiskPreference;
  readonly onSaved: () => void;
}

/** Lets the user choose a risk mode, and how much of the account a single trade may lose. */
export function RiskForm({ modes, saved, onSaved }: RiskFormProps) {
  const t = useText();
  // Modes are identified by their place in the list, as several can have the same `riskMode`, or
  // none.
  const savedIndex = selectedModeIndex(modes, saved);
  const [selectedIndex, selectIndex] = useState(savedIndex);
  /**
   * Chosen risk in slider steps, by the mode's place in the list. Kept while the user looks at
   * other modes.
   */
  const [stepsByMode, setStepsByMode] = useState<Readonly<Record<number, number>>>({});
  const { isBusy, run } = useBusy();
  const mode = modes[selectedIndex];
  if (!mode) return null;
  const { low, high } = sliderRangeOf(mode);
  const riskSteps = stepsByMode[selectedIndex] ?? initialRiskSteps(mode, saved);

  async function save(mode: RiskMode) {
    const { riskMode } = mode;
    const singleRisk = riskAtSliderStep(riskSteps).toNumber();
    const outcome = await sendAndShowOutcome(
      {
        key: 'riskPreference',
        path: SAVE_RISK_PREFERENCE_PATH,
        body: { uid: ownUid(), riskMode, singleRisk, ...limitsOf(mode, saved) },
        read: anything,
        lookUp: riskPreferenceLookUp({ riskMode, singleRisk }),
      },
      { placed: t('ai_riskPreferenceSaved') },
    );
    // If saving fails, the form stays as it is, so that the user can try again.
    if (outcome?.kind === 'placed') onSaved();
  }

  return (
    <div className="space-y-6">
      <div className="-mx-4">
        <Carousel
          label={t('ai_riskModes')}
          slideWidth={0.845}
          currentKey={String(selectedIndex)}
          onChange={(key) => selectIndex(Number(key))}
          slides={modes.map((option, index) => (
            <RiskModeCard
              // biome-ignore lint/suspicious/noArrayIndexKey: the list keeps its order
              key={index}
              mode={option}
              leverageLimit={limitsOf(option, saved).leverageLimit}
              isInUse={index === savedIndex}
              isSelected={option === mode}
            />
          ))}
        />
      </div>
      <section className="space-y-3">
        <div className="flex justify-between gap-3 font-semibold text-14">
          <h3>{t('ai_aiSettingsSliderLabel')}</h3>
          <span className="text-rise tabular-nums">{riskText(riskAtSliderStep(riskSteps))}</span>
        </div>
        <PercentStepSlider
          key={selectedIndex}
          label={t('ai_aiSettingsSliderLabel')}
          value={riskSteps}
          onChange={(next) => setStepsByMode({ ...stepsByMode, [selectedIndex]: next })}
          min={low}
          max={high}
          format={(steps) => riskText(riskAtSliderStep(steps))}
        />
        <div className="flex justify-between text-12 text-secondary tabular-nums">
          <span>{riskText(riskAtSliderStep(low))}</span>
          <span>{riskText(riskAtSliderStep(high))}</span>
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
