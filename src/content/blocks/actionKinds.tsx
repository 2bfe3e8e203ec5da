/*
 * Draws the two kinds of block in which a person does something, a row of elements and a form, and
 * maps each to its `type`. Both take their lists through `elementsOf` and hand `ctx` down to what
 * they draw.
 */
import { View } from 'react-native';
import { text } from '#/core/records/check';
import { inOrder } from '#/ui/inOrder';
import { createStyles } from '#/ui/theme';
import { Shielded } from './blockView';
import { ElementView } from './elements/elementView';
import { FormInMessage } from './formView';
import { BlockBox } from './pieces';
import { elementsOf } from './results';
import type { BlockKinds, BlockProps } from './types';

/**
 * Each element has its own shield, so that one that fails leaves its neighbours standing.
 */
function Actions({ block, blockId, ctx }: BlockProps<'actions'>) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      {inOrder(elementsOf(block.elements), (element) => (
        <Shielded item={element}>
          <ElementView element={element} blockId={blockId} ctx={ctx} />
        </Shielded>
      ))}
    </View>
  );
}

/**
 * `submit` answers true or the errors, and even an empty object of errors is truthy: hence the
 * comparison with true.
 */
function Form({ block, blockId, ctx }: BlockProps<'form'>) {
  return (
    <BlockBox title={block.title}>
      <FormInMessage
        formId={blockId}
        fields={elementsOf(block.fields)}
        submitText={text(block.submit?.text) || 'Submit'}
        errors={ctx.errors}
        onSubmit={async (values) => (await ctx.submit({ blockId }, values)) === true}
        ctx={ctx}
      />
    </BlockBox>
  );
}

export const ACTION_KINDS: BlockKinds<'actions' | 'form'> = { actions: Actions, form: Form };

const useStyles = createStyles(() => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
}));
