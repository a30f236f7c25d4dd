/*
 * Presents two advantages of passkeys, signing in without a password and security, as rows with an
 * icon, a title and a description.
 */
import { FingerprintPattern, type LucideIcon, ShieldCheck } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';

interface AdvantageProps {
  icon: LucideIcon;
  title: string;
  description: string;
}

/**
 * Expects texts that are already translated. The row drops its horizontal padding, so it lines up
 * with the edges of whatever contains the introduction.
 */
const Advantage = ({ icon, title, description }: AdvantageProps) => (
  <ListRow
    leading={<Icon icon={icon} size={20} className="text-accent" />}
    title={title}
    description={description}
    className="px-0"
  />
);

/** Explains passkeys to users who have none. */
export function PasskeyIntro() {
  const t = useText();
  return (
    <div>
      <Advantage
        icon={FingerprintPattern}
        title={t('mine_passkeyLoginWithoutPassword')}
        description={t('mine_passkeyLoginDescription')}
      />
      <Advantage
        icon={ShieldCheck}
        title={t('mine_passkeyCryptoSecurity')}
        description={t('mine_passkeySecurityDescription')}
      />
    </div>
  );
}
