/*
 * Renders one row for each way of verifying the user: passkey, authenticator, email and phone.
 * `FactorList` reads the state of the account once and passes it down, so `FactorRow` only
 * displays what it is given. A tap opens the page of that factor, whether or not it is set up.
 */
import {
  CircleCheck,
  CircleDashed,
  Fingerprint,
  KeyRound,
  type LucideIcon,
  Mail,
  Smartphone,
} from 'lucide-react';
import { useVerificationMethods } from '@/data/security';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { Tag } from '@/ui-kit/Tag/Tag';

interface FactorRowProps {
  readonly icon: LucideIcon;
  readonly title: string;
  readonly isRecommended?: boolean;
  /** Email address or phone number. */
  readonly account?: string | null;
  /**
   * Picks the icon as well as its label, since screen readers can't tell a check mark from a
   * dashed circle.
   */
  readonly isSet: boolean;
  readonly onClick: () => unknown;
}

/**
 * `account` is left out if null or empty. The `bdi` keeps its characters from reordering the text
 * around it in right-to-left languages, and it may wrap anywhere, because an email address has no
 * spaces to break at.
 */
function FactorRow({ icon, title, isRecommended, account, isSet, onClick }: FactorRowProps) {
  const t = useText();
  return (
    <ListRow
      leading={<Icon icon={icon} size={20} className="text-secondary" />}
      title={
        <>
          {title} {isRecommended && <Tag tone="accent">{t('mine_secureRecommended')}</Tag>}
        </>
      }
      value={
        <span className="flex items-center gap-2">
          {account && <bdi className="wrap-anywhere min-w-0">{account}</bdi>}
          <span
            role="img"
            aria-label={t(isSet ? 'security_on' : 'security_off')}
            className={isSet ? 'text-success' : 'text-hint'}
          >
            <Icon icon={isSet ? CircleCheck : CircleDashed} size={18} />
          </span>
        </span>
      }
      onClick={onClick}
    />
  );
}

/** Lists the factors that can verify the user, and whether each is set up. */
export function FactorList() {
  const t = useText();
  // The email row counts as set once there is an address, but the phone row goes by
  // `checksMobile`. A number with `checksMobile` false is therefore shown with the mark for off.
  const { email, mobile, hasAuthenticator, hasPasskey, checksMobile } = useVerificationMethods();
  return (
    <SettingsGroup>
      <FactorRow
        icon={Fingerprint}
        title={t('mine_passkeyTitle')}
        isRecommended
        isSet={hasPasskey}
        onClick={() => push('/passkeyHomeScreen')}
      />
      <FactorRow
        icon={KeyRound}
        title={t('mine_secureGoogleVerification')}
        isSet={hasAuthenticator}
        onClick={() => push('/googleVerification')}
      />
      <FactorRow
        icon={Mail}
        title={t('mine_secureEmailVerification')}
        account={email}
        isSet={email !== null}
        onClick={() => push('/emailVerification')}
      />
      <FactorRow
        icon={Smartphone}
        title={t('mine_securePhoneVerification')}
        account={mobile}
        isSet={checksMobile}
        onClick={() => push('/phoneVerification')}
      />
    </SettingsGroup>
  );
}
