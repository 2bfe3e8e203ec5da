export { GithubScreen as default } from '#/integrations/githubScreen';
