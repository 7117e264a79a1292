// For tests: the members of every reply, as the contracts have them.
import ts from 'typescript'

export interface Member {
  isOptional: boolean
  /** It may be left out, but its type says that it is never null. */
  lacksNull: boolean
  members: Members
}
export type Members = Map<string, Member>

/** Of several kinds of record, what one of them lacks may be missing. */
const inAnyOf = (kinds: Members[]): Members =>
  new Map(
    kinds.flatMap((kind) =>
      [...kind].map(([name, member]) => {
        const isOptional = kinds.some((other) => other.size > 0 && (other.get(name)?.isOptional ?? true))
        const lacksNull = kinds.some((other) => other.get(name)?.lacksNull)
        return [name, { ...member, isOptional, lacksNull }]
      }),
    ),
  )

const allowsNull = (type: ts.Type) =>
  (type.isUnion() ? type.types : [type]).some(
    ({ flags }) => flags & (ts.TypeFlags.Null | ts.TypeFlags.Any | ts.TypeFlags.Unknown),
  )

const isCompound = (type: ts.Type) => !!(type.flags & (ts.TypeFlags.Object | ts.TypeFlags.Intersection))

/** By path. Lists are gone through: what counts is the members of their records. */
export function repliesInContracts() {
  const { config } = ts.readConfigFile('tsconfig.json', ts.sys.readFile)
  const { options } = ts.parseJsonConfigFileContent(config, ts.sys, '.')
  const program = ts.createProgram(['service/paths.ts'], options)
  const checker = program.getTypeChecker()

  function membersOf(type: ts.Type): Members {
    const present = checker.getNonNullableType(type)
    if (present.isUnion()) return inAnyOf(present.types.map(membersOf))
    if (checker.isArrayType(present))
      return membersOf(checker.getTypeArguments(present as ts.TypeReference)[0]!)
    if (!isCompound(present)) return new Map()
    const ofAnyName = checker.getIndexInfosOfType(present).map(({ type }) => ['*', true, type] as const)
    const named = present
      .getProperties()
      .map(
        (member) =>
          [member.name, !!(member.flags & ts.SymbolFlags.Optional), checker.getTypeOfSymbol(member)] as const,
      )
    return new Map(
      [...ofAnyName, ...named].map(([name, isOptional, type]) => [
        name,
        { isOptional, lacksNull: isOptional && name !== '*' && !allowsNull(type), members: membersOf(type) },
      ]),
    )
  }

  function replyOf(handler: ts.Type) {
    const answer = checker.getTypeOfSymbol(handler.getProperty('answer')!)
    const given = answer.getCallSignatures()[0]!.getReturnType()
    return given.isUnion() ? given.types.find(({ symbol }) => symbol?.name !== 'Promise')! : given
  }

  const source = checker.getSymbolAtLocation(program.getSourceFile('service/paths.ts')!)!
  const handlers = checker.getTypeOfSymbol(checker.getExportsOfModule(source)[0]!)
  return new Map(
    handlers.getProperties().map((path) => {
      const reply = replyOf(checker.getTypeOfSymbol(path))
      const { Data, Code: _, ...others } = Object.fromEntries(membersOf(reply))
      return [path.name, new Map([...(Data?.members ?? []), ...Object.entries(others)])]
    }),
  )
}
