import { useText } from '@/texts';
import { NetworkLogo } from '../NetworkLogo';
import { Advantages } from './Advantages';
import { ApplyButton } from './ApplyButton';
import { CardFan } from './CardFan';
import { IdentityNotice } from './IdentityNotice';
import { SceneStrip } from './SceneStrip';

interface IntroductionProps {
  /** It is only looked at, while newcomers are led around. */
  readonly isPreview?: boolean;
}

/** What a card is good for, for those who have none. */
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

/** Its name, who takes it, and what it pays for. */
export function Showcase() {
  const t = useText();
  return (
    <div className="space-y-3 text-center">
      <h2 className="flex flex-wrap items-center justify-center gap-x-2 font-extrabold text-24">
        Tembix Card
        <NetworkLogo organization="Visa" height={14} />
        <NetworkLogo organization="Mastercard" height={14} />
      </h2>
      <p className="text-14 text-secondary">{t('assets_overviewDefaultIntroDesc')}</p>
      <SceneStrip />
    </div>
  );
}
