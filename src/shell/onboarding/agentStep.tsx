/*
 * Lets a new person pick a starter agent and creates it on the computer chosen earlier. The choice
 * lives in the setup's answers, not here, so it outlasts this step. Creating goes through a helper
 * that is told how to find, make and correct the agent; the result is then stored and the setup
 * moves on to trying it.
 */
import { useState } from 'react';
import { isMadeAs } from '#/agents/newAgent/madeAs';
import { accessLabel } from '#/agents/vocabulary/access';
import { createFormOnce } from '#/core/workspace/once';
import { Button } from '#/ui/controls/button';
import { Option } from './option';
import type { Setup } from './setup';
import { STARTER_AGENTS } from './starters';
import { StepPage } from './stepPage';

export function AgentStep({ setup }: { setup: Setup }) {
  const { api, answers, change } = setup;
  const { computer, starter, me } = answers;
  // Passed as an initialiser, so React calls it on the first drawing and the same helper serves
  // every later press.
  const [once] = useState(createFormOnce);

  async function create() {
    if (!starter) return;
    const fields = {
      name: starter.name,
      purpose: starter.purpose,
      instructions: starter.instructions,
      gatewayId: computer?.id ?? null,
      workdir: starter.folder,
      accessLevel: starter.access,
      model: starter.model,
    };
    const agent = await once({
      asked: JSON.stringify(fields),
      // A new member has no agents yet, except one that this step made before.
      known: answers.agent ? [answers.agent] : [],
      // Compares members with the fields read back from `asked`, the text it is handed, rather
      // than with the current `fields`.
      look: async (asked) =>
        (await api.members()).filter((one) => isMadeAs(one, me?.member?.id, JSON.parse(asked))),
      make: () => api.createAgent(fields),
      named: starter.name,
      correct: ({ id }) => api.updateAgent(id, fields),
    });
    // Stored before moving on, so that a later press here finds it among the `known`.
    change({ agent });
    setup.go('try');
  }

  return (
    <StepPage
      setup={setup}
      eyebrow="First agent"
      heading="Pick a starting point."
      lead={`Runs on ${computer?.name ?? 'your computer'}. Change anything later, on the desktop app.`}
      foot={
        <>
          <Button full size="lg" disabled={!starter} busy={setup.busy} onPress={() => setup.run(create)}>
            {`Create ${starter?.name ?? 'agent'}`}
          </Button>
          <Button full variant="ghost" onPress={() => setup.finish()}>
            Skip
          </Button>
        </>
      }
    >
      {STARTER_AGENTS.map((option) => (
        <Option
          key={option.id}
          on={option === starter}
          icon={option.icon}
          title={`${option.name} · ${option.purpose}`}
          detail={`${option.blurb} ${accessLabel(option.access)}.`}
          onPress={() => change({ starter: option })}
        />
      ))}
    </StepPage>
  );
}
