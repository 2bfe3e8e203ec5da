import { type ReactNode, useState } from 'react';
import { useBusy } from './busy';
import { CloseWhen } from './closeWhen';
import { Button } from './controls/button';
import type { AnyForm } from './form';
import { FormFields } from './formFields';
import { Sheet } from './sheet';

interface FormSheetProps {
  /** What is filled in; null where there is nothing but choices. */
  form: AnyForm | null;
  title: string;
  sub?: string;
  full?: boolean;
  /** Names the button that sends the form. */
  submit: string;
  danger?: boolean;
  /** Whether everything that is needed has been filled in. */
  ready: boolean;
  send: () => Promise<unknown>;
  /** What to say of a failure without words of its own. */
  failure?: string;
  /** What the form is about has changed or gone: the sheet closes. */
  outdated?: boolean;
  onSent?: () => void;
  onClose: () => void;
  /** Called once the sheet has gone, but not if the person had closed it before. */
  then?: () => void;
  children: ReactNode;
}

const NOTHING_TYPED = { resumed: false, clear() {} };

/** A sheet that is filled in and sent. It stays as it is when that fails, and is as it was left until it succeeds. */
export function FormSheet({
  form,
  title,
  sub,
  full,
  submit,
  danger,
  ready,
  send,
  failure,
  outdated = false,
  onSent,
  onClose,
  then,
  children,
}: FormSheetProps) {
  const { busy: sending, run } = useBusy();
  const busy = sending || form?.busy === true;
  const [sent, setSent] = useState(false);
  const work = async () => {
    await send();
    setSent(true);
    onSent?.();
  };
  return (
    <Sheet
      title={title}
      sub={sub}
      full={full}
      onClose={onClose}
      foot={
        <Button
          full
          size="lg"
          variant={danger ? 'danger' : 'primary'}
          disabled={!ready}
          busy={busy || sent}
          onPress={() => run(async () => (form ? form.send(work, () => true) : work()), failure)}
        >
          {submit}
        </Button>
      }
    >
      <CloseWhen now={sent || (outdated && !busy)} then={then} />
      <FormFields form={{ ...(form ?? NOTHING_TYPED), busy: busy || sent }}>{children}</FormFields>
    </Sheet>
  );
}
