import { useId, useState } from 'react';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import type { CodeRequest } from '../askForCodes';
import { FactorField } from '../FactorField';
import { type Factor, isPassword } from '../VerificationItem';
import { useSecurityCheck } from './useSecurityCheck';

type VerificationSheetProps<T> = CodeRequest<T> & OverlayControl<true>;

export function VerificationSheet<T>({
  items,
  submit,
  close,
  ...control
}: VerificationSheetProps<T>) {
  const t = useText();
  const formId = useId();
  const factors = items.map(({ type }) => type);
  const [focused, setFocused] = useState(factors[0]);
  const { entries, problem, isBusy, isReady, enter, verify } = useSecurityCheck(
    factors,
    submit,
    () => close(true),
  );
  const isSingle = factors.length === 1;
  /** A code that is all there is sends itself; nobody can tell when a password is complete. */
  const sendsItself = isSingle && !factors.some(isPassword);

  const complete = (factor: Factor, code: string) => {
    if (sendsItself) verify({ [factor]: code });
    else setFocused(factors.find((other) => other !== factor && !entries[other]));
  };

  return (
    <Sheet
      {...control}
      onClose={() => !isBusy && control.onClose()}
      title={t('common_safetyVerification')}
      closesOnTapOutside={false}
      closesOnBack={!isBusy}
      footer={
        !sendsItself && (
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
        // No cover over the screen: it would take the keyboard away from who mistyped a digit.
        className={`space-y-5 pt-2 ${isBusy ? 'animate-pulse' : ''}`}
      >
        {items.map((item) => (
          <FactorField
            key={item.type}
            item={isSingle ? { ...item, autoSend: true } : item}
            value={entries[item.type] ?? ''}
            onChange={(text) => enter(item.type, text)}
            onComplete={(code) => complete(item.type, code)}
            error={isSingle ? problem : undefined}
            autoFocus={item.type === focused}
          />
        ))}
      </form>
    </Sheet>
  );
}
