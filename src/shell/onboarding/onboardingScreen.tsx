import { Redirect, router } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { useSignOut } from '#/account/signOut';
import { type Account, samePerson } from '#/core/session/accounts';
import { type Onboarding, useSession } from '#/core/session/context';
import { onBackAction } from '#/platform/backAction';
import { AgentStep } from './agentStep';
import { ComputerStep } from './computerStep';
import { NameStep } from './nameStep';
import { type Step, useSetup } from './setup';
import { TeammatesStep } from './teammatesStep';
import { TryStep } from './tryStep';
import { WorkspaceStep } from './workspaceStep';

const SCREENS = {
  name: NameStep,
  workspace: WorkspaceStep,
  teammates: TeammatesStep,
  computer: ComputerStep,
  agent: AgentStep,
  try: TryStep,
} satisfies Record<Step, unknown>;

/** Leads someone who is new, or has no workspace, to where the app can open. */
export function OnboardingScreen() {
  const { account, onboarding } = useSession();
  // Once begun, the steps go on to their end whatever `onboarding` says, while the same person is signed in.
  const [begun] = useState({ account, onboarding });
  const same = account && begun.account && samePerson(account, begun.account);
  if (!same || !begun.onboarding) return <Redirect href="/" />;
  return <Steps account={account} begun={begun.onboarding} />;
}

function Steps({ account, begun }: { account: Account; begun: Onboarding }) {
  const setup = useSetup(account, begun);
  const { askToSignOut } = useSignOut();

  const goBack = useEffectEvent(() => {
    if (setup.back) setup.back();
    // Without a workspace, signing out is the only way to another account.
    else if (!setup.workspace) askToSignOut();
    // The screen below would only lead here again, with every answer lost.
    else return router.canGoBack();
    return true;
  });
  useEffect(() => onBackAction(() => goBack()), []);

  const Screen = SCREENS[setup.step];
  return <Screen setup={setup} />;
}
