import { use, useRef } from 'react';
import { Keyboard, Text, View } from 'react-native';
import type { BlockElement } from '#/core/records/blocks';
import { text } from '#/core/records/check';
import { useWorkspaceNow, type WorkspaceContext } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { inOrder } from '#/ui/inOrder';
import { RevealContext } from '#/ui/revealer';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { Shielded } from './blockView';
import { ElementView } from './elements/elementView';
import { stillOffered } from './elements/offered';
import { useHeld, useOnePress } from './held';
import { useBlockPalette } from './palette';
import type { BlockContext, ElementValues, FieldErrors, FormValues } from './types';

interface FormProps {
  fields: readonly BlockElement[];
  submitText: string;
  errors: FieldErrors;
  ctx: BlockContext;
}

interface FormInMessageProps extends FormProps {
  /** The form's values are kept under this name: no two forms of a message have the same. */
  formId: string;
  /** Sends the form, and answers whether the fields may be cleared. The form is busy until then. */
  onSubmit: (values: FormValues) => Promise<boolean>;
}

const NONE: ElementValues = {};

/** A form that stands in a message, where it holds what is filled in until the conversation is left. */
export function FormInMessage({ formId, onSubmit, ...form }: FormInMessageProps) {
  const { ctx } = form;
  const [values, setValues] = useHeld(ctx.held, `form ${formId}`, NONE);
  const { busy, run } = useOnePress<true>(ctx.held, `sending ${formId}`);

  async function submit(given: FormValues) {
    if (!(await run(true, () => onSubmit(given)))) return;
    // What the person changed during the request hasn't been sent, and stays.
    setValues((now) => without(now, values));
    // The press hasn't ended the editing, and until that ends the list doesn't follow new messages.
    Keyboard.dismiss();
  }

  return <FormView {...form} values={values} setValues={setValues} busy={Boolean(busy)} onSubmit={submit} />;
}

interface FormViewProps extends FormProps, Pick<BlockContext, 'values' | 'setValues'> {
  busy: boolean;
  /** Ends once the server has answered. What is wrong with the fields is then in `errors`. */
  onSubmit: (values: FormValues) => Promise<void>;
}

/** Fields that are sent together. */
export function FormView({
  fields,
  submitText,
  errors,
  ctx,
  values,
  setValues,
  busy,
  onSubmit,
}: FormViewProps) {
  const styles = useStyles();
  const { danger } = useBlockPalette();
  const workspaceNow = useWorkspaceNow();
  const revealer = use(RevealContext);
  const wrong = useRef<View>(null);
  const first = fields.find(({ action_id: id }) => errors[id]);

  async function submit() {
    await onSubmit(gather(fields, values, ctx.message.roomId, workspaceNow()));
    // Scroll to the first wrong field once the reason below it is drawn.
    setTimeout(() => wrong.current && revealer?.show(wrong.current), 60);
  }

  return (
    <View style={styles.form}>
      {inOrder(fields, (field) => (
        <Shielded item={field}>
          <View ref={field === first ? wrong : undefined} style={styles.field}>
            {field.label ? <Text style={styles.label}>{field.label}</Text> : null}
            <ElementView element={field} blockId="form" ctx={{ ...ctx, values, setValues }} inForm />
            {errors[field.action_id] ? (
              <View role="alert" aria-live="assertive">
                <Text style={[styles.error, { color: danger }]}>{errors[field.action_id]}</Text>
              </View>
            ) : null}
          </View>
        </Shielded>
      ))}
      <Button busy={busy} disabled={fields.some((field) => isMissing(field, values))} onPress={submit}>
        {submitText}
      </Button>
    </View>
  );
}

function isMissing(field: BlockElement, values: ElementValues): boolean {
  if (field.type !== 'input' || field.optional) return false;
  return !(values[field.action_id]?.value ?? text(field.initial))?.trim();
}

/** What a form sends for each field. An untouched field sends its initial value, just as it was given. */
function gather(
  fields: readonly BlockElement[],
  values: ElementValues,
  roomId: string,
  workspace: WorkspaceContext,
): FormValues {
  return Object.fromEntries(
    fields.map((field) => {
      const held = values[field.action_id];
      // Blanks around a date go when its editing ends, but a press on the button doesn't end the editing.
      const typed =
        field.type === 'datepicker' || field.type === 'timepicker' ? held?.value?.trim() : held?.value;
      const initial = 'initial' in field ? field.initial : undefined;
      const given = held?.values ?? typed ?? initial ?? null;
      return [field.action_id, stillOffered(field, given, roomId, workspace)];
    }),
  );
}

function without(now: ElementValues, sent: ElementValues): ElementValues {
  return Object.fromEntries(Object.entries(now).filter(([id, value]) => value !== sent[id]));
}

const useStyles = createStyles((c) => ({
  form: { gap: 10 },
  field: { gap: 4 },
  label: { ...type.small, fontWeight: '600', color: c.textMuted },
  error: type.small,
}));
