import type { LucideIcon } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';

const STEPS = ['trade_traderAssetAuth', 'market_personalInformation'] as const;

interface StepHeaderProps {
  readonly step: 1 | 2;
  readonly icon: LucideIcon;
  readonly tips: string;
}

/** How far an application is, and what this part of it is about. */
export function StepHeader({ step, icon, tips }: StepHeaderProps) {
  const t = useText();
  return (
    <header className="flex flex-col items-center gap-1 py-4 text-center">
      <ol className="mb-5 flex w-full max-w-72">
        {STEPS.map((label, index) => {
          const isReached = index < step;
          return (
            <li
              key={label}
              aria-current={index + 1 === step ? 'step' : undefined}
              className="relative flex flex-1 flex-col items-center gap-1.5"
            >
              {index > 0 && (
                <span
                  className={`absolute end-1/2 top-2.75 h-0.5 w-full ${isReached ? 'bg-accent' : 'bg-fill-strong'}`}
                />
              )}
              <span
                className={`relative z-1 grid size-6 place-items-center rounded-full font-medium text-12 tabular-nums ${isReached ? 'bg-accent text-on-strong' : 'bg-fill-strong text-secondary'}`}
              >
                {index + 1}
              </span>
              <span className={`text-12 ${isReached ? '' : 'text-secondary'}`}>{t(label)}</span>
            </li>
          );
        })}
      </ol>
      <span className="grid size-12 place-items-center rounded-full bg-accent/12 text-accent">
        <Icon icon={icon} size={24} />
      </span>
      <h2 className="mt-1 font-bold text-16">{t(STEPS[step - 1] ?? '')}</h2>
      <p className="text-12 text-secondary">{tips}</p>
    </header>
  );
}
