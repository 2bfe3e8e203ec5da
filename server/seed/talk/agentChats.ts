/** People's private chats with agents, by person and agent. */
export const AGENT_CHATS: Record<string, string> = {
  'greta scout': `
== 4 workdays ago
09:20 greta: Which letters from yesterday need a person?
09:21 scout: Three of 24: a lost wedding ring on the Saltholm boat, a school class that needs an invoice, and somebody who is stuck on Gull Rock until Thursday.
14:10 greta: Is there a kind way to say "the refund takes ten days"?
14:11 scout: "Your money is on its way. Banks are slower than ferries: it takes up to ten days."
== 3 workdays ago
10:05 greta: How many people ask about dogs each week?
10:06 scout: Seven, since spring. Before the new help page it was twenty.
== 1 workday ago
11:32 greta: Draft an answer to the lady with the four bicycles.
11:34 scout: Done: it offers her the 10:40 boat, which takes eight, and says where to stand. It is short, and has no form in it.
`,
  'emi mason': `
== 4 workdays ago
08:15 emi: Why does the ticket flicker on the drawer phone?
08:19 mason: Its picture is drawn twice, since the screen turns brighter after the first time. I'd set the brightness before the ticket shows. That is four lines.
== 3 workdays ago
07:50 emi: Which of our tests need a network?
07:54 mason: Six of 412. Five of them only load a font, and could do without.
== 2 workdays ago
08:40 emi: Write the test for a ticket that is opened at midnight.
08:46 mason: It is on the branch \`mason/midnight-ticket\`. It fails without Tuesday's fix and passes with it.
== 1 workday ago
08:02 emi: How big did the app get since 2.9?
08:05 mason: 1.3 MB smaller. The old map library is gone.
`,
  'kemi proof': `
== 3 workdays ago
13:15 kemi: Which screens did nobody test with large text?
13:18 proof: Two: the refund form and the list of harbours. In the list the prices leave the screen from 150 % on.
== 2 workdays ago
15:40 kemi: Read my test plan for the kiosks. What is missing?
15:44 proof: A kiosk that loses its power while it prints, and a passenger who takes the ticket before it is cut.
`,
  'luca ledger': `
== 4 workdays ago
10:12 luca: What did the servers cost last month?
10:14 ledger: €1,140 in November, €60 less than in October.
== 2 workdays ago
09:32 luca: Which line still owes us for the summer?
09:34 ledger: Only Norvik: €420 for August. The second reminder went out last week.
`,
  'farid tally': `
== today
-5h20 farid: Is Ben at the export already?
-5h19 tally: Not yet. He is at the receipts page, and the export comes after it.
-3h50 farid: And now?
-3h49 tally: Still the receipts page.
-2h40 farid: Is it done?
-2h39 tally: The receipts page is in review. The export is next.
-1h10 farid: Did he start on the export? {id export-started}
`,
  'greta tally': `
== today
-4h30 greta: Does Ben know about the stale times at Norvik?
-4h29 tally: Yes. It is on his list for today, right after the review.
`,
  'jonas tally': `
== today
-4h10 jonas: Can I restart the queue, or is Ben in the middle of something?
-4h09 tally: Nothing of his runs there now. He asked not to restart it after four.
`,
  'kemi tally': `
== today
-3h20 kemi: Which of Ben's changes wait for a review?
-3h19 tally: One: #431, which keeps tomorrow's tickets apart from today's.
`,
  'emi tally': `
== today
-6h5 emi: Is the phone's half of the cache fix Ben's or mine?
-6h4 tally: His. Two lines on the server's side, nothing for the phone.
`,
  'luca tally': `
== today
-2h20 luca: Is the payment change out?
-2h19 tally: Since yesterday, with all checks green.
`,
};
