import { useEffect, useRef, type CSSProperties } from 'react'
import tinycolor from 'tinycolor2'

/** However long the transition itself takes. */
const RUN_MS = 2700

const vertexShader = `
  attribute vec2 corner;
  void main() { gl_Position = vec4(corner, 0.0, 1.0); }
`

/** Squares grow out of the middle of their fields, the top left ones first. What lies between them is a net of wires. */
const fragmentShader = `
  precision mediump float;
  uniform vec2 size;
  uniform vec3 color;
  uniform float progress;
  const vec2 fields = vec2(16.0, 9.0);

  void main() {
    vec2 place = gl_FragCoord.xy / size * fields;
    vec2 field = floor(place) / fields;
    float wait = (field.x + 1.0 - field.y) / 2.0;
    vec2 fromMiddle = abs(fract(place) - 0.5) * 2.0;
    float isCovered = step(max(fromMiddle.x, fromMiddle.y), clamp(2.0 * progress - wait, 0.0, 1.0));
    gl_FragColor = vec4(color, 1.0) * isCovered;
  }
`

/** Gives what draws the squares at a progress from 0 to 1. Nothing without a graphics processor. */
function createPainter(canvas: HTMLCanvasElement, color: string) {
  const gl = canvas.getContext('webgl')
  const program = gl?.createProgram()
  if (!gl || !program) return undefined
  for (const [type, source] of [
    [gl.VERTEX_SHADER, vertexShader],
    [gl.FRAGMENT_SHADER, fragmentShader],
  ] as const) {
    const shader = gl.createShader(type)!
    gl.shaderSource(shader, source)
    gl.compileShader(shader)
    gl.attachShader(program, shader)
  }
  gl.linkProgram(program)
  gl.useProgram(program)

  // One triangle, larger than the canvas.
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 3, -1, -1, 3]), gl.STATIC_DRAW)
  const corner = gl.getAttribLocation(program, 'corner')
  gl.enableVertexAttribArray(corner)
  gl.vertexAttribPointer(corner, 2, gl.FLOAT, false, 0, 0)

  const { r, g, b } = tinycolor(color).toRgb()
  gl.uniform3f(gl.getUniformLocation(program, 'color'), r / 255, g / 255, b / 255)
  gl.uniform2f(gl.getUniformLocation(program, 'size'), canvas.width, canvas.height)
  const progressLocation = gl.getUniformLocation(program, 'progress')
  return (progress: number) => {
    gl.uniform1f(progressLocation, progress)
    gl.drawArrays(gl.TRIANGLES, 0, 3)
  }
}

interface SurfaceProps {
  color: string
  /** Starts again when everything is covered. */
  isLooping?: boolean
  style?: CSSProperties
}

/** Covers what lies below it with squares of one colour. */
export function SquaresWireSurface({ color, isLooping = false, style }: SurfaceProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  useEffect(() => {
    const { offsetWidth, offsetHeight } = canvas.current!
    Object.assign(canvas.current!, { width: offsetWidth, height: offsetHeight })
    const paint = createPainter(canvas.current!, color)
    if (!paint) return undefined
    const start = performance.now()
    let request = requestAnimationFrame(function draw(now) {
      const progress = Math.max(0, now - start) / RUN_MS
      paint(isLooping ? progress % 1 : Math.min(1, progress))
      request = requestAnimationFrame(draw)
    })
    return () => cancelAnimationFrame(request)
  }, [color, isLooping])
  return <canvas ref={canvas} style={{ position: 'absolute', ...style }} />
}
