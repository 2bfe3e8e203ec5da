/*
 * Checks the invitation's text and the splitting of pasted addresses.
 */
import { addressesIn, invitation } from './invitations';

test('a code changes nothing of the address that it goes into', () => {
  // The link carries the code encoded, while the second line keeps it readable for typing in.
  expect(invitation('https://team.example', { id: 'w', name: 'Harbor', inviteCode: 'A/B?C#1' })).toBe(
    'Join Harbor on Wickloft: https://team.example/join/A%2FB%3FC%231\nInvite code: A/B?C#1',
  );
});

test('addresses are told apart however they are separated', () => {
  expect(addressesIn(' sam@a.example;kim@b.example, \n and\tlee@c.example ')).toEqual([
    'sam@a.example',
    'kim@b.example',
    'lee@c.example',
  ]);
});
