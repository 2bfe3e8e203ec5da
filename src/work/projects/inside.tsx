/*
 * Turns what a project holds into words and lines for its screen. People and agents come as ids
 * and are looked up in the workspace; one that isn't found still gets a line, with a general name
 * and nothing to press. Knowledge pages are picked out of the overview that the whole workspace
 * shares.
 */
import type { ReactNode } from 'react';
import type { KnowledgePageRow } from '#/core/records/knowledge';
import type { Project, ProjectRepository, ProjectRole } from '#/core/records/work';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useKnowledge } from '#/knowledge/knowledge';
import { openInApp } from '#/platform/browser';
import { Avatar } from '#/ui/controls/avatar';
import { openScreen } from '#/ui/navigation';
import { Line, Note } from './projectPage';

/* The words and lines for what a project holds, as both generations of its screen show them. */

export const roleWord = (role: ProjectRole | null | undefined) =>
  role === 'maintainer' ? 'Maintainer' : 'Member';

/**
 * Anything but 'private' reads as listed, so a value this code doesn't know would too.
 */
export const visibilityWord = ({ visibility }: Project) =>
  visibility === 'private' ? 'Members only' : 'Listed in the workspace';

/**
 * Here 'archived' is the special case, and every other state reads as active.
 */
export const stateWord = ({ state }: Project) => (state === 'archived' ? 'Archived' : 'Active');

const FACE = 28;

interface MemberLineProps {
  memberId: string;
  /** Stands in place of the person's own name. */
  name?: string;
  trail: ReactNode;
}

/**
 * A given name wins unless it is null or undefined, while an empty display name falls back just as
 * a missing person does. The avatar goes by the person's own name even when another is given.
 */
export function PersonLine({ memberId, name, trail }: MemberLineProps) {
  const person = useWorkspaceValue(({ member }) => member(memberId));
  return (
    <Line
      lead={
        <Avatar
          name={person?.displayName || 'Someone'}
          handle={person?.handle}
          photo={person?.photoUrl}
          size={FACE}
        />
      }
      name={name ?? (person?.displayName || 'Someone who left')}
      trail={trail}
      onPress={person && (() => openScreen(`/person/${memberId}`))}
    />
  );
}

/**
 * Without a known agent the && hands on undefined instead of a function, so no press can lead to a
 * screen for an agent that isn't there.
 */
export function AgentLine({ agentId, trail }: { agentId: string; trail?: ReactNode }) {
  const agent = useWorkspaceValue(({ member }) => member(agentId));
  return (
    <Line
      lead={<Avatar kind="agent" name={agent?.displayName || 'Agent'} size={FACE} />}
      name={agent?.displayName || 'An agent'}
      trail={trail}
      onPress={agent && (() => openScreen(`/agent/${agentId}`))}
    />
  );
}

interface RepositoryLineProps {
  repository: ProjectRepository;
  sub?: string;
  trail?: ReactNode;
}

export function RepositoryLine({ repository, sub, trail }: RepositoryLineProps) {
  // The key is what the line shows, the URL is what a press opens.
  const { remoteKey, remoteUrl } = repository;
  return (
    <Line
      lead="git-branch"
      name={remoteKey}
      sub={sub}
      trail={trail}
      onPress={() => void openInApp(remoteUrl)}
    />
  );
}

/** The linked rooms that the person isn't in. */
export function OtherRooms({ count }: { count: number }) {
  // The comparison matters: for 0 it gives false, which React leaves out, where a bare count would
  // put the number 0 on the screen.
  return count > 0 && <Note>{`${plural(count, 'more room')} you're not in`}</Note>;
}

/** Its knowledge pages, once they are known. */
export function useProjectPages(projectId: string) {
  // Pages stay undefined until the overview is there, which is not the same as an empty list.
  // Callers tell by it whether to show a spinner or the error.
  const { overview, error } = useKnowledge();
  return { pages: overview?.pages.filter((page) => page.projectId === projectId), error };
}

export function PageLine({ page }: { page: KnowledgePageRow }) {
  return <Line lead="file-text" name={page.title} onPress={() => openScreen(`/knowledge/${page.id}`)} />;
}
