import { useText } from '@/texts';
import { CardNetworkLogo } from '../CardNetworkLogo';
import { Advantages } from './Advantages';
import { ApplyButton } from './ApplyButton';
import { CardFan } from './CardFan';
import { CardUsageStrip } from './CardUsageStrip';
import { IdentityNotice } from './IdentityNotice';

interface IntroductionProps {
  /** Whether it is shown only as the background of the tour for new users. */
  readonly isPreview?: boolean;
}

/** Advantages of a card, for users without one. */
export const Introduction = ({ isPreview = false }: IntroductionProps) => (
  <div className="mx-auto max-w-150 space-y-6 pt-4">
    <div className="px-4 empty:hidden">
      <IdentityNotice />
    </div>
    <div className="flex items-center overflow-x-clip">
      <div className="min-w-0 flex-1 ps-4">
        <Advantages isColumn />
      </div>
      <CardFan />
    </div>
    <Showcase />
    <div className="px-4">
      <ApplyButton label="assets_applyOneCard" isPreview={isPreview} />
    </div>
  </div>
);

/** Name of the card, its card networks, and examples of what it can pay for. */
export function Showcase() {
  const t = useText();
  return (
    <div className="space-y-3 text-center">
      <h2 className="flex flex-wrap items-center justify-center gap-x-2 font-extrabold text-24">
        Tembix Card
        <CardNetworkLogo organization="Visa" height={14} />
        <CardNetworkLogo organization="Mastercard" height={14} />
      </h2>
      <p className="text-14 text-secondary">{t('assets_overviewDefaultIntroDesc')}</p>
      <CardUsageStrip />
    </div>
  );
}
