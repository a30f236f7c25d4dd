import { Activity, useId, useState } from 'react';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { EmailPhoneToggle } from '@/ui-kit/EmailPhoneToggle/EmailPhoneToggle';
import { useDelayedTrue } from '@/ui-kit/hooks/useDelayedTrue';
import { LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import type { CodeRequest, SubmitFactors } from '../askForCodes';
import { FactorField } from '../FactorField';
import { isContactFactor, isPasswordFactor, type VerificationFactor } from '../VerificationItem';
import { useVerificationForm } from './useVerificationForm';

interface VerificationSheetProps<T> extends Omit<CodeRequest<T>, 'submit'>, OverlayControl<true> {
  readonly submit: SubmitFactors<T>;
}

export function VerificationSheet<T>({
  items,
  eitherContact = false,
  submit,
  close,
  ...control
}: VerificationSheetProps<T>) {
  const t = useText();
  const formId = useId();
  const canSwitch = eitherContact && items.filter(({ type }) => isContactFactor(type)).length > 1;
  const [contact, setContact] = useState<VerificationFactor>('email');
  const displayedItems = items.filter(
    (item) => !canSwitch || !isContactFactor(item.type) || item.type === contact,
  );
  const factors = displayedItems.map(({ type }) => type);
  const [focused, setFocused] = useState(factors[0]);
  const { entries, problem, isBusy, isReady, enter, verify } = useVerificationForm(
    factors,
    submit,
    () => close(true),
  );
  // The sheet can't be closed while the codes are sent, unless the response is late.
  const isLate = useDelayedTrue(isBusy, LATE_AFTER_MS);
  const isLocked = isBusy && !isLate;
  const isSingle = factors.length === 1;
  /**
   * A single code is submitted as soon as it's complete. A password isn't, as its length is
   * unknown.
   */
  const submitsAutomatically = isSingle && !factors.some(isPasswordFactor);

  const complete = (factor: VerificationFactor, code: string) => {
    if (submitsAutomatically) verify({ [factor]: code });
    else setFocused(factors.find((other) => other !== factor && !entries[other]));
  };
  const changeContact = (next: VerificationFactor) => {
    setContact(next);
    setFocused(next);
    enter(next, entries[next] ?? '');
  };

  return (
    <Sheet
      {...control}
      onClose={() => !isLocked && control.onClose()}
      title={t('common_safetyVerification')}
      closesOnTapOutside={false}
      closesOnBack={!isLocked}
      footer={
        !submitsAutomatically && (
          <>
            <p role="alert" className="text-center text-12 text-danger not-empty:pb-3">
              {isSingle ? '' : problem}
            </p>
            <Button
              type="submit"
              form={formId}
              label={t('common_submit')}
              disabled={!isReady}
              loading={isBusy}
            />
          </>
        )
      }
    >
      <form
        id={formId}
        onSubmit={(event) => {
          event.preventDefault();
          verify();
        }}
        aria-busy={isBusy}
        // No loading overlay: it would close the keyboard, which the user needs again if a digit
        // was wrong.
        className={`space-y-5 pt-2 ${isBusy ? 'animate-pulse' : ''}`}
      >
        {items.map((item) => (
          <Activity key={item.type} mode={displayedItems.includes(item) ? 'visible' : 'hidden'}>
            <FactorField
              item={isSingle ? { ...item, autoSend: true } : item}
              value={entries[item.type] ?? ''}
              onChange={(text) => enter(item.type, text)}
              onComplete={(code) => complete(item.type, code)}
              error={isSingle && displayedItems.includes(item) ? problem : undefined}
              autoFocus={item.type === focused}
              actions={
                canSwitch &&
                isContactFactor(item.type) && (
                  <EmailPhoneToggle
                    emailSelected={contact === 'email'}
                    onChange={(isEmail) => changeContact(isEmail ? 'email' : 'mobile')}
                  />
                )
              }
            />
          </Activity>
        ))}
      </form>
    </Sheet>
  );
}
