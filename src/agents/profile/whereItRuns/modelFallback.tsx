import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import type { Agent } from '../draft';
import { SwitchRow } from '../sectionKit';

interface ModelFallbackProps {
  agent: Agent;
  /** While another model waits to be saved. */
  disabled: boolean;
}

/** Saved at once, apart from the other settings: the switch shows what the server has. */
export function ModelFallback({ agent, disabled }: ModelFallbackProps) {
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();
  const change = async (modelFallback: boolean) => {
    const { api, upsertMember } = workspaceNow();
    await upsertMember(api.updateAgent(agent.id, { modelFallback }));
  };
  return (
    <SwitchRow
      label="Fall back to its default model"
      detail={
        disabled
          ? 'Save the model first.'
          : "If its computer doesn't offer the model, the run uses the tool's default instead of failing."
      }
      checked={agent.agent.modelFallback === true}
      disabled={disabled || busy}
      onChange={(on) => run(() => change(on))}
    />
  );
}
