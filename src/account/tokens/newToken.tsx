import { useState } from 'react';
import type { NewApiToken } from '#/core/records/account';
import { Button } from '#/ui/controls/button';
import { type Form, useForm, useSubmit } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Sheet, useSheet } from '#/ui/sheet';
import { expiresAt } from './choices';
import { FRESH, isComplete, type TokenDraft, TokenForm } from './tokenForm';
import { TokenSecret } from './tokenSecret';
import { useApiTokensApi } from './useTokens';

interface NewTokenProps {
  onClose: () => void;
  /** The new token is made, but the list doesn't have it yet. */
  onMade: () => void;
}

/** Makes a token, and then shows it this once. Its secret lives and dies with the sheet. */
export function NewToken({ onClose, onMade }: NewTokenProps) {
  const form = useForm('new token', FRESH, { anew: ['access', 'everyArea', 'areas', 'expiry'] });
  const [made, setMade] = useState<NewApiToken>();
  if (made) {
    return (
      <Sheet full title="Copy your token" onClose={onClose} foot={<DoneButton />}>
        <TokenSecret made={made} />
      </Sheet>
    );
  }
  const take = (answer: NewApiToken) => {
    setMade(answer);
    onMade();
  };
  return (
    <Sheet full title="New API token" onClose={onClose} foot={<MakeButton form={form} onMade={take} />}>
      <FormFields form={form}>
        <TokenForm draft={form.fields} onChange={form.set} />
      </FormFields>
    </Sheet>
  );
}

interface MakeButtonProps {
  form: Form<TokenDraft>;
  onMade: (made: NewApiToken) => void;
}

function MakeButton({ form, onMade }: MakeButtonProps) {
  const api = useApiTokensApi();
  const { busy, run } = useSubmit(form);
  const { name, access, everyArea, areas, expiry } = form.fields;
  const make = async () => {
    const fields = { name: name.trim(), access, areas: everyArea ? [] : areas, expiresAt: expiresAt(expiry) };
    onMade(await api.create(fields));
  };
  return (
    <Button size="lg" full busy={busy} disabled={!isComplete(form.fields)} onPress={() => run(make)}>
      Make token
    </Button>
  );
}

/** "Make token" stood in the same place: a second tap meant for it would lose the secret unseen. */
const TOO_SOON_MS = 800;

function DoneButton() {
  const { close } = useSheet();
  const [since] = useState(Date.now);
  return (
    <Button size="lg" full onPress={() => Date.now() - since > TOO_SOON_MS && close()}>
      Done
    </Button>
  );
}
