import { push, termsPageUrl } from '@/navigation';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { LinkText } from '@/ui-kit/LinkText/LinkText';

interface TermsCheckboxProps {
  readonly agreed: boolean;
  readonly onChange: (agreed: boolean) => void;
}

const openPage = (name: 'agreement' | 'privacy', title: string) =>
  push('/goWebView', { url: termsPageUrl(name), title });

/** Checkbox to confirm the legal age and accept the terms. */
export function TermsCheckbox({ agreed, onChange }: TermsCheckboxProps) {
  const t = useText();
  return (
    <CheckRow checked={agreed} onChange={onChange}>
      <LinkText
        text={t('authentication_readAgreePrivacyAgreement')}
        links={[
          {
            text: t('authentication_userAgreement'),
            onClick: () => openPage('agreement', t('mine_personalUserAgreement')),
          },
          {
            text: t('authentication_privacyAgreement'),
            onClick: () => openPage('privacy', t('authentication_personalPrivacyPolicy')),
          },
        ]}
      />
    </CheckRow>
  );
}
