/*
 * Renders the lower end of the purchase form from `BuyingForm`, which holds the current step and
 * the functions that move between steps. The step decides what appears above the buttons and
 * whether there is a way back. Nothing here keeps state of its own: clicks and the disclaimer's
 * tick go straight back to the form.
 */
import { useQuery } from '@tanstack/react-query';
import { latestUserQuery } from '@/data/security';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { LinkText } from '@/ui-kit/LinkText/LinkText';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import type { BuyingForm } from './useBuyingForm';

/** Buttons for the next and the previous step, below the email prompt or the disclaimer. */
export function ActionBar({ form }: { readonly form: BuyingForm }) {
  const t = useText();
  // While `isBusy`, the back button has no handler, so the user can't leave the step during a
  // request.
  const { currentStep, email, isBusy, next, previous } = form;
  const isLast = currentStep === 'paymentDetail';
  return (
    <>
      {currentStep === 'selectService' && email === null && <EmailPrompt />}
      {isLast && <Disclaimer form={form} />}
      <TwoButtonBar
        {...(currentStep !== 'selectService' && {
          secondary: { label: t('assets_previousStep'), onClick: isBusy ? undefined : previous },
        })}
        primary={{
          label: t(isLast ? 'assets_goToPay' : 'assets_nextStep'),
          onClick: next,
          loading: isBusy,
        }}
      />
    </>
  );
}

/** The provider requires an email address to contact the user. */
function EmailPrompt() {
  const t = useText();
  // The same text goes into the sentence and into `links`, as `LinkText` is told by its text which
  // part is the link.
  const link = t('assets_toBind');
  // Wait for the latest user data. Otherwise the prompt would appear right after the user has
  // linked an address.
  const { isFetchedAfterMount } = useQuery(latestUserQuery);
  // Cached data doesn't count as fetched after mount. A failed fetch does, so an error doesn't
  // hide the prompt forever.
  if (!isFetchedAfterMount) return null;
  return (
    <p className="pb-2 text-12 text-secondary">
      <LinkText
        text={t('assets_bindEmailTips', { link })}
        links={[{ text: link, onClick: () => push('/emailVerificationBind') }]}
      />
    </p>
  );
}

/**
 * The tick is kept in the form because this component exists only on the last step, and would lose
 * it when the user goes back.
 */
function Disclaimer({
  form: { readDisclaimer, setReadDisclaimer },
}: {
  readonly form: BuyingForm;
}) {
  const t = useText();
  const title = t('assets_paymentDetailDisclaimerTitle');
  async function showDisclaimer() {
    const hasRead = await confirm({
      title,
      message: t('assets_paymentDetailDisclaimerContent'),
      messageAlign: 'start',
      buttonLayout: 'horizontal',
      confirmText: t('assets_hasRead'),
      cancelText: t('assets_cancel'),
    });
    // Confirming the dialog ticks the box. Cancelling leaves it as it was, so an earlier tick
    // stays.
    if (hasRead) setReadDisclaimer(true);
  }
  return (
    <CheckRow checked={readDisclaimer} onChange={setReadDisclaimer}>
      <LinkText
        text={t('assets_paymentDetailDisclaimerPrefix', { agreement: title })}
        links={[{ text: title, onClick: showDisclaimer }]}
      />
    </CheckRow>
  );
}
