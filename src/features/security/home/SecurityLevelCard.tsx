/*
 * Shows how well the account is protected, as a word, an icon and a bar of three segments in one
 * colour. `securityLevelOf` derives the level from the verification methods, and `LEVELS` maps it
 * to what is displayed, so each level it can return needs an entry there.
 */
import { Shield, ShieldCheck, ShieldHalf } from 'lucide-react';
import { securityLevelOf, useVerificationMethods } from '@/data/security';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';

/** A high level is always green, even for users who see rising prices in red. */
const LEVELS = {
  high: {
    icon: ShieldCheck,
    text: 'mine_secureLevelValueHigh',
    colour: 'text-(--price-green)',
    steps: 3,
  },
  middle: {
    icon: ShieldHalf,
    text: 'mine_secureLevelValueMiddle',
    colour: 'text-warning',
    steps: 2,
  },
  low: { icon: Shield, text: 'mine_secureLevelValueLow', colour: 'text-danger', steps: 1 },
} as const;

export function SecurityLevelCard() {
  const t = useText();
  // For `middle`, `steps` is 2: segments 1 and 2 take the text colour through `bg-current`, and
  // segment 3 gets the neutral fill.
  const { icon, text, colour, steps } = LEVELS[securityLevelOf(useVerificationMethods())];
  return (
    <section className="mt-5 flex items-center justify-between gap-3">
      <h2 className="font-medium text-14">{t('mine_secureLevel')}</h2>
      <p className={`flex items-center gap-2 font-medium text-14 ${colour}`}>
        <span aria-hidden="true" className="flex gap-1">
          {[1, 2, 3].map((step) => (
            <span
              key={step}
              className={`h-1 w-5 rounded-full ${step <= steps ? 'bg-current' : 'bg-fill-strong'}`}
            />
          ))}
        </span>
        <Icon icon={icon} size={18} />
        {t(text)}
      </p>
    </section>
  );
}
