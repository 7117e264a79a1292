// The lint rule that keeps imports pointing one way: features → planning, records → filters → ui → core → device.
import { dirname, relative, resolve, sep } from 'node:path'

const ROOT = resolve(import.meta.dirname, '..')
/** Folders of one layer don't know each other. */
const LAYERS = [['device'], ['core'], ['ui'], ['filters'], ['planning', 'records']]
const FEATURE_FACE = /^(routes|contract|handovers|pieces|\w+Dao(New)?)$/

/** Features and pages stand above all layers. */
function rank(folder) {
  const layer = LAYERS.findIndex((folders) => folders.includes(folder))
  return layer < 0 ? LAYERS.length : layer
}
/** The top folder, then the layer, page or feature, then what lies inside it. */
const partsOf = (file) =>
  relative(ROOT, file)
    .split(sep)
    .filter((part, depth) => depth !== 1 || part !== 'features')

function complaint(file, source) {
  const isOurs = source.startsWith('@/') || source.startsWith('.')
  if (!isOurs) return
  const target = source.startsWith('@/')
    ? resolve(ROOT, 'src', source.slice(2))
    : resolve(dirname(file), source)
  const [, from] = partsOf(file)
  const [top, to, ...inside] = partsOf(target)

  if (top === 'service' && !file.endsWith('.test.ts')) return 'The application never imports the back end.'
  if (top !== 'src' || from === to) return
  const isShared = rank(to) < LAYERS.length
  if (rank(to) > rank(from) || (isShared && rank(to) === rank(from))) {
    return `${from} doesn't lie above ${to} and may not import it.`
  }
  if (!isShared && !FEATURE_FACE.test(inside.join('/'))) {
    return `Use ${to} through its Dao, contract, hand-overs, routes or pieces.`
  }
}

export const importDirection = {
  create(context) {
    const check = ({ source }) => {
      const message = typeof source?.value === 'string' && complaint(context.filename, source.value)
      if (message) context.report({ node: source, message })
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    }
  },
}
