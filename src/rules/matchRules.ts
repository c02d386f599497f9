const choices = <T extends string | number>(...pairs: [T, string][]) => pairs.map(([value, label]) => ({ value, label }))

/** The rules to choose from for the matches of a competition. Labels are message keys. */
export const matchRules = {
  playingSets: choices([1, '1 set'], [2, '2 seta'], [3, '3 seta']),
  gameInSet: choices([4, 'Set do 4 gema (Nextgen)'], [6, 'Set do 6 gemova (Klasično)'], [8, 'Set do 8 gemova'], [10, 'Set do 10 gemova']),
  lastGame: choices(['classic', 'Klasičan (6 gemova)'], ['advantage', 'Prednost 2 gema'], ['tie7', 'Tie-break 7'], ['tie10', 'Tie-break 10']),
}
