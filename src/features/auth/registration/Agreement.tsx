import { mainSiteBase, push, webLanguageCode } from '@/navigation';
import { currentConfig } from '@/platform/config';
import { currentAppLocale, useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { LinkText } from '@/ui-kit/LinkText/LinkText';

interface AgreementProps {
  readonly agreed: boolean;
  readonly onChange: (agreed: boolean) => void;
}

function openPage(name: 'agreement' | 'privacy', title: string) {
  const site = mainSiteBase(currentConfig().environment);
  const url = `${site}${webLanguageCode(currentAppLocale())}/cms/${name}`;
  void push('/goWebView', { url, title });
}

/** The user is of age and agrees to the exchange's terms. */
export function Agreement({ agreed, onChange }: AgreementProps) {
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
