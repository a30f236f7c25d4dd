import type { LucideIcon } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { StepIndicator } from '@/ui-kit/StepIndicator/StepIndicator';

const STEPS = ['trade_traderAssetAuth', 'market_personalInformation'] as const;

interface StepHeaderProps {
  readonly step: 1 | 2;
  readonly icon: LucideIcon;
  readonly tips: string;
}

/** Header of one step of the application to become a lead trader. */
export function StepHeader({ step, icon, tips }: StepHeaderProps) {
  const t = useText();
  return (
    <header className="flex flex-col items-center gap-1 py-4 text-center">
      <div className="mb-5 flex w-full max-w-72">
        <StepIndicator steps={STEPS.map((label) => t(label))} current={step - 1} />
      </div>
      <span className="grid size-12 place-items-center rounded-full bg-accent/12 text-accent">
        <Icon icon={icon} size={24} />
      </span>
      <h2 className="mt-1 font-bold text-16">{t(STEPS[step - 1] ?? '')}</h2>
      <p className="text-12 text-secondary">{tips}</p>
    </header>
  );
}
